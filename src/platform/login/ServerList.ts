import { SDK_COMMIT_USERINFO_NODE } from '../../config/enums'
import { Row } from '../../engine/page/View'
import { ComponentBase } from '../../ui/panels/UIBase'
import type { Zone, ZoneServer } from '../channel/editions'
import { PfManger } from '../channel/PfManger'
import { onEscape } from './escape'
import { ServerManager } from './ServerManager'
import { serverName, serverState } from './serverState'
import { showMessage } from './showMessage'

class ZoneRow extends Row<Zone> {
  readonly txt = this.label('txt')
  show({ name }: Zone): void {
    this.txt.text = name
  }
}

class RecentRow extends Row<ZoneServer> {
  readonly txt = this.label('txt')
  readonly imgStatus = this.label('imgStatus')
  show(server: ZoneServer): void {
    const { label, state, isNewest } = serverState(server)
    this.txt.text = serverName(server) + (isNewest ? '(刚开1秒)' : '')
    this.imgStatus.text = label
    this.imgStatus.style('--state', state)
  }
}

class ServerRow extends RecentRow {
  readonly imgHasRole = this.child('imgHasRole')
  override show(server: ZoneServer): void {
    super.show(server)
    this.imgHasRole.active = ServerManager.getInstance().histroyList.some(s => s.index === server.index)
  }
}

/** The window with all zones and servers, and those on which the account has played last. */
export class ServerList extends ComponentBase {
  static override readonly className: string = 'ServerList'

  readonly listLeft = this.list('listLeft', ZoneRow)
  readonly listRight = this.list('listRight', ServerRow)
  readonly listBottom = this.list('listBottom', RecentRow)
  onChoose: (server: ZoneServer) => void = () => {}
  /** The number of the last request. Answers to earlier ones are ignored. */
  #lastRequest = 0

  override onLoad(): void {
    this.click('btnCloseSv', () => this.#close())
    this.own(onEscape(this.node, () => this.#close()))
    this.listLeft.selectedCallBack = (_row, _index, _before, zone) => {
      this.listRight.data = zone?.server ?? []
    }
    for (const list of [this.listRight, this.listBottom])
      list.selectedCallBack = (_row, _index, _before, server) => {
        if (server) this.onChoose(server)
        this.#close()
      }
  }

  open(): void {
    const servers = ServerManager.getInstance()
    const request = ++this.#lastRequest
    servers.getServerListData(() => {
      if (!this.isValid || request !== this.#lastRequest) return
      PfManger.sendActionNode(SDK_COMMIT_USERINFO_NODE.SERVER_VIEW)
      this.node.active = true
      for (const list of [this.listLeft, this.listRight, this.listBottom]) list.selectedId = -1
      this.listLeft.data = servers.serverList
      this.listRight.data = []
      this.listBottom.data = servers.histroyList.slice(0, 2)
      if (servers.serverList.length) this.listLeft.selectedId = 0
      else showMessage('暂无服务器列表')
    })
  }

  #close(): void {
    this.node.active = false
  }
}
