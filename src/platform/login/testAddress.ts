import { StringUtils } from '../../core/StringUtils'
import { editions, isDebugEdition } from '../channel/editions'
import { Pfconst } from '../channel/Pfconst'

const TEST_ACCOUNT = 'brenmartest:'

/** A developer's page may name another game server in its address, if its host is among the allowed ones. */
export function testAddress(): string | undefined {
  const address = StringUtils.$GET('ip')
  if (!address || !isDebugEdition(Pfconst.pid) || !Pfconst.accountId.startsWith(TEST_ACCOUNT))
    return undefined
  const url = URL.canParse(`ws://${address}`) ? new URL(`ws://${address}`) : null
  return url && editions.testHosts.includes(url.hostname) ? url.host : undefined
}
