import { MyUtils } from '../../core/MyUtils'
import { widget } from '../../engine/page/View'
import { onTouch } from '../../engine/touch'
import { ComponentBase } from '../../ui/panels/UIBase'
import { TipsComp } from '../../ui/tips/TipsComp'
import { RedPointComp } from '../redpoints/RedPointComp'
import type { SysOpenRow } from '../tables'
import { SysOpenManager } from './SysOpenManager'
import { clickSystem } from './systemButtons'

/** The button of a system on the desktop, which is grey until the system opens. Buttons are reused. */
export default class MenuBtn extends ComponentBase {
  static override readonly className: string = 'MenuBtn'

  readonly btn = this.button('btn', () => clickSystem(this.dataSource))
  readonly icon = this.sprite('btn/icon')
  readonly name = this.label('btn/name')
  readonly key = this.label('btn/key')
  readonly redPoint = this.part('redPoint', RedPointComp)
  dataSource: SysOpenRow | null = null

  override onLoad(): void {
    super.onLoad()
    this.own(onTouch(this.btn.node, 'pointer-enter', () => this.#show('_hover')))
    this.own(onTouch(this.btn.node, 'pointer-leave', () => this.#show('_normal')))
  }

  setData(row: SysOpenRow): void {
    this.dataSource = row
    this.name.text = row.name
    this.key.text = row.key ?? ''
    this.#show('_normal')
    // the button itself shows its name and key, so only longer tips are needed
    if (row.tips) widget(this.node, TipsComp).setData(row.tips)
    this.redPoint.followSystem(row.id)
    this.updateStatus()
  }
  #show(state: '_normal' | '_hover'): void {
    if (this.dataSource) this.icon.frame = `${this.dataSource.btnId}${state}`
  }

  updateStatus(): void {
    const row = this.dataSource
    MyUtils.setAllGray(this.node, row !== null && !SysOpenManager.instance.isOpenById(row.id))
  }

  unuse(): void {
    this.dataSource = null
    this.redPoint.clear()
    this.getComponent(TipsComp)?.unRegisterTips()
    MyUtils.setAllGray(this.node, false)
  }
}
