// The last chosen server. Most files use it as `ServerManager.lastServerData`; this one is for the `LoginManager`, which
// the `ServerManager` imports.
import { LOCAL_CONST } from '../../config/enums'
import { ownStorage } from '../../engine/storage'
import type { ZoneServer } from '../channel/editions'
import { Pfconst } from '../channel/Pfconst'

/** The last chosen server; an empty record if none is stored. */
export function readLastServer(): Partial<ZoneServer> {
  try {
    const stored: unknown = JSON.parse(ownStorage.get(LOCAL_CONST.LAST_SERVER_ID) ?? '{}')
    return stored && typeof stored === 'object' ? stored : {}
  } catch {
    return {}
  }
}

/** Chooses a server, and stores it for the next visit. */
export function chooseServer(server: Partial<ZoneServer>): void {
  Pfconst.ip = server.ip ?? ''
  Pfconst.serverId = server.id ?? ''
  Pfconst.svrIndex = server.index ?? -1
  Pfconst.serverName = server.alias ?? ''
  Pfconst.serverStatus = server.status ?? 0
  ownStorage.set(LOCAL_CONST.LAST_SERVER_ID, JSON.stringify(server))
}
