import type { Body, LoginCheckReq } from '../../../protocol/codec'
import { pfconst } from '../../needs/pfconst'
import { pfManger } from '../../needs/pfManger'
import { StringUtils } from '../StringUtils'

/** Marks the account of a developer, who logs in without a channel. */
const TEST_ACCOUNT = 'brenmartest:'

/** By this the server knows whether a page that comes back is the one that played last. */
const page = Math.random().toString(36).slice(2)

/** The body of the login check. */
export function loginCheck(): Body<LoginCheckReq> {
  const { accountId, channel } = pfconst.login()
  return accountId.includes(TEST_ACCOUNT) ? testCheck(accountId) : check(channel)
}

/** The body of the check by which a player who is in the world comes back to it. */
export const reloginCheck = (playerId: string): Body<LoginCheckReq> => check(playerId)

function check(via: string): Body<LoginCheckReq> {
  const { accountId, code, serverId, pid, os, svrIndex } = pfconst.login()
  // the page's address may say so, too, whatever the edition
  const isDrovan = pfManger.isDrovan()
  return { accountId, token: code, serverId, pid, via, os, svrIndex, ver: '100.0.0', isDrovan, page }
}

/** The page's address names the server; the token comes from the environment of the developer's build. */
function testCheck(account: string): Body<LoginCheckReq> {
  const [, name = ''] = account.split(TEST_ACCOUNT)
  const pid = StringUtils.$GET('spid') ?? ''
  return {
    accountId: name.split(',')[0],
    token: import.meta.env?.VITE_TEST_LOGIN_TOKEN ?? '',
    serverId: StringUtils.$GET('serverId') ?? '',
    pid,
    via: '',
    os: 'ANDROID',
    svrIndex: Number(pid),
    ver: '100.0.0',
    page,
  }
}
