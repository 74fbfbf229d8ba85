import { ownStorage } from '../../engine/storage'
import type { ZoneServer } from '../channel/editions'
import { Pfconst } from '../channel/Pfconst'

const KEY = 'lastServerId'

/** The server picked last; nothing readable stored gives an empty record. */
export function readLastServer(): Partial<ZoneServer> {
  try {
    const stored: unknown = JSON.parse(ownStorage.get(KEY) ?? '{}')
    return stored && typeof stored === 'object' ? stored : {}
  } catch {
    return {}
  }
}

/** Makes a server the chosen one, for this run and the next. */
export function chooseServer(server: Partial<ZoneServer>): void {
  Pfconst.ip = server.ip ?? ''
  Pfconst.serverId = server.id ?? ''
  Pfconst.svrIndex = server.index ?? -1
  Pfconst.serverName = server.alias ?? ''
  Pfconst.serverStatus = server.status ?? 0
  ownStorage.set(KEY, JSON.stringify(server))
}
