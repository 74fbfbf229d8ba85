import { StringUtils } from '../../core/StringUtils'
import { editions, isDebugEdition } from '../channel/editions'
import { Pfconst } from '../channel/Pfconst'

/** How the names of developers' accounts begin. */
const TEST_ACCOUNT = 'brenmartest:'

/** The game server that a developer has named in the page's address ("?ip="), if its host is allowed. */
export function testAddress(): string | undefined {
  const address = StringUtils.$GET('ip')
  if (!address || !isDebugEdition(Pfconst.pid) || !Pfconst.accountId.startsWith(TEST_ACCOUNT))
    return undefined
  const url = URL.canParse(`ws://${address}`) ? new URL(`ws://${address}`) : null
  return url && editions.testHosts.includes(url.hostname) ? url.host : undefined
}
