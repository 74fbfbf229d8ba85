import type { Body, LoginCheckReq } from '../../../protocol/codec'
import { pfconst } from '../../needs/pfconst'
import { pfManger } from '../../needs/pfManger'
import { StringUtils } from '../StringUtils'

/** Prefix of the accounts of developers, who sign in without a channel. */
const TEST_ACCOUNT = 'brenmartest:'

/** A random id of this page. It tells the server whether the same page reconnects. */
export const pageId = Math.random().toString(36).slice(2)
const CLIENT_VERSION = '100.0.0'

/** The body of the login request. */
export function loginCheck(): Body<LoginCheckReq> {
  const { accountId, channel } = pfconst.login()
  return accountId.includes(TEST_ACCOUNT) ? testCheck(accountId) : check(channel)
}

/** The body of the request by which a player returns to the world after a lost connection. */
export const reloginCheck = (playerId: string): Body<LoginCheckReq> => check(playerId)

/** `via` is the channel, or the character's id when the player returns after a lost connection. */
function check(via: string): Body<LoginCheckReq> {
  const { accountId, code, serverId, pid, os, svrIndex } = pfconst.login()
  // also true if the page's address requests it, whatever the edition
  const isDrovan = pfManger.isDrovan()
  return {
    accountId,
    token: code,
    serverId,
    pid,
    via,
    os,
    svrIndex,
    ver: CLIENT_VERSION,
    isDrovan,
    page: pageId,
  }
}

/**
 * The login of a developer. The page's address names the server, and the token comes from the environment of the build.
 */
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
    ver: CLIENT_VERSION,
    page: pageId,
  }
}
