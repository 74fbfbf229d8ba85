import { CmdUtils } from '../../core/CmdUtils'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { mayOpen } from '../../ui/panels/windows'

interface Service {
  title: string
  /** The townsperson (NPC) who offers the service to everybody. */
  npc: string
  name: string
}
const services: Record<string, Service> = {
  storage: { title: '仓 库', npc: 'm1011002', name: '商人' },
  recycle: { title: '回 收', npc: 'm1011047', name: '回收商' },
}

/** The window for players without the privilege (VIP): it says that the service is in town, and leads there. */
export default class StorageTransformPanel extends UIPanel {
  readonly txtTitle = this.label('txtTitle')
  readonly txtDesc = this.label('txtDesc')
  readonly btnGo = this.button('btnGo', () => this.#go())
  readonly btnVip = this.button('btnVip', () => {
    this.closeSelf()
    UIManager.instance?.showPanel(PANEL_ID.VipPanel)
  })
  #service: Service | undefined

  override refresh(service = 'storage'): void {
    this.#service = services[service]
    super.refresh()
  }
  override draw(): void {
    this.txtTitle.text = this.#service?.title ?? ''
    const hasMembers = mayOpen(PANEL_ID.VipPanel)
    const directions = `前往青石城找${this.#service?.name ?? ''}办理。`
    this.txtDesc.text = (hasMembers ? 'VIP可随时使用此功能，也可' : '请') + directions
    this.btnVip.node.active = hasMembers
  }

  #go(): void {
    this.closeSelf()
    UIManager.instance?.closePanel(PANEL_ID.BagPanel)
    if (this.#service) CmdUtils.doCmd(['flynpc', this.#service.npc])
  }
}
