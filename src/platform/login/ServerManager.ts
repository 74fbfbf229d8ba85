import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameUtils } from '../../core/GameUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { SingleClass } from '../../core/SingleClass'
import { editions, rowOf, type Zone, type ZoneServer } from '../channel/editions'
import { Pfconst } from '../channel/Pfconst'
import { PfManger } from '../channel/PfManger'
import { LoginManager } from './LoginManager'
import { chooseServer, readLastServer } from './lastServer'
import { showMessage } from './showMessage'

/** Corrects a hand-written entry, in which numbers can be texts. */
const entryOf = (server: ZoneServer): ZoneServer => ({
  ...server,
  index: Number(server.index),
  status: Number(server.status) || 0,
  id: String(server.id ?? ''),
})

/** The list of servers, and the last chosen one. */
export class ServerManager extends SingleClass {
  serverList: Zone[] = []
  /** The servers on which the account has played last. */
  histroyList: ZoneServer[] = []
  /** The index of the newest server. */
  newSid = 1

  /** The last chosen server. Setting it chooses a server, and stores it for the next visit. */
  get lastServerData(): Partial<ZoneServer> {
    return readLastServer()
  }
  set lastServerData(server: Partial<ZoneServer>) {
    chooseServer(server)
  }

  /** The built-in server list of a debug edition. */
  #testZones(): Zone[] {
    return rowOf(editions.testServers, Pfconst.pid) ?? []
  }

  /** Chooses the last used server, or the one that the login service names. */
  getDefaultServer(): void {
    if (!PfManger.isDebugPlat) {
      LoginManager.instance.reqLoginOrServerInfo((code, message) => this.resLoginOrServerInfo(code, message))
      return
    }
    const zones = this.#testZones()
    const last = this.lastServerData
    // prefers the entry in the list, whose address is current
    const listed = zones.flatMap(z => z.server).find(s => s.index === last.index && s.id === last.id)
    const server = listed ?? (last.ip ? last : zones[0]?.server[0])
    if (server) this.lastServerData = server
    else showMessage('暂无服务器列表')
    EventUtils.instance.emit(EventType.SERVER_SELECT)
  }

  /**
   * Handles the login service's answer by its code: 0 success, 1 frozen account, 2 invalid login, 8 refused for the
   * reason in `message`. Without a code, there was no usable answer.
   */
  resLoginOrServerInfo(code?: number, message?: string): void {
    if (code === 0) {
      EventUtils.instance.emit(EventType.SERVER_SELECT)
      PfManger.sdkAgainAuth()
    } else if (code === 1) showMessage('账号被冻结，请联系客服')
    else if (code === 2) showMessage('验证失败,请重新登录')
    else if (code === 8) showMessage(message ?? '', () => GameUtils.reloadGame())
    else showMessage('获取服务器信息失败，请稍后再试')
  }

  /** Loads the list of servers, each time the player opens it. */
  getServerListData(done: () => void): void {
    if (PfManger.isDebugPlat) {
      this.serverList = this.#testZones()
      done()
      return
    }
    LoginManager.instance.reqJson(Pfconst.svrListUrl, reply => {
      if (!reply) return showMessage('获取服务器列表失败')
      try {
        this.#take(reply as Zone[])
      } catch {
        return showMessage('服务器列表解析失败')
      }
      done()
    })
  }

  #take(zones: Zone[]): void {
    const now = ServerTimeUtils.svrCurTime
    const shown: Zone[] = []
    let newestStart = Number.NEGATIVE_INFINITY
    for (const { index, name, server } of zones) {
      // testers (`isWhite`) see servers before they open
      const open = server.map(entryOf).filter(s => Pfconst.isWhite || (s.startTime ?? 0) <= now)
      for (const s of open) {
        const start = Number(s.startTime ?? 0)
        if (start <= newestStart) continue
        newestStart = start
        this.newSid = s.index
      }
      if (open.length) shown.push({ index, name, server: open })
    }
    this.serverList = shown
    if (Pfconst.histroyServer)
      this.histroyList = Pfconst.histroyServer
        .split(',')
        .filter(piece => piece !== '')
        .map(piece => this.getServerInfo(piece))
        .filter(s => s !== undefined)
  }

  getServerInfo(index: number | string): ZoneServer | undefined {
    return this.serverList.flatMap(zone => zone.server).find(s => s.index === Number(index))
  }
}
