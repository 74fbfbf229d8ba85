import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { Row } from '../../engine/page/View'
import { pointer } from '../../engine/touch'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { type Choice, choicesFor, completed } from './menuEntries'
import type { PlayerInfo, PlayerMenu } from './PlayerMenuManager'

class ChoiceRow extends Row<Choice> {
  readonly Label = this.label('Label')

  override onLoad(): void {
    this.click('', () => this.data.act())
  }
  show({ label }: Choice): void {
    this.Label.text = label
  }
}

interface Params {
  player_info: PlayerInfo
  /** The requested entries. Those that are null are skipped. */
  btn_tab: readonly (PlayerMenu | null)[]
  /** The position of the menu; by default next to the pointer. */
  pos?: { x: number; y: number }
}

/** The menu of another player. A press elsewhere closes it. */
export default class PlayerMenuTips extends UIPanel {
  static override readonly className: string = 'PlayerMenuTips'

  readonly icon = this.sprite('boxMenu/icon')
  readonly txtName = this.label('boxMenu/boxTop/txtName')
  readonly txtLv = this.label('boxMenu/txtLv')
  readonly items = this.list('items', ChoiceRow)

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.MOUSE_DOWN_GLOBAL, touch => {
      if (!touch.isOn(this.node)) this.closeSelf()
    })
  }

  override refresh(params?: unknown): void {
    const { player_info, btn_tab = [], pos } = (params ?? {}) as Partial<Params>
    if (!player_info) return
    const info = completed(player_info)
    this.icon.frame = info.vocation === undefined ? '' : `main_job${info.vocation}`
    this.txtName.text = info.name
    this.txtLv.text = info.lv ? `${info.lv}级` : ''
    this.items.data = choicesFor(info, btn_tab).map(({ label, act }) => ({
      label,
      act: () => {
        act()
        this.closeSelf()
      },
    }))
    this.#place(pos ?? this.node.parent?.fromScreen(pointer.x, pointer.y) ?? { x: 0, y: 0 })
  }

  /** Moves the menu so that it is completely on the screen. */
  #place({ x, y }: { x: number; y: number }): void {
    const { width: right, height: top } = UIManager.instance?.half ?? { width: 0, height: 0 }
    const { width, height } = this.node.measure()
    const within = (value: number, from: number, to: number) => Math.max(from, Math.min(value, to))
    this.node.setPosition(within(x, -right, right - width), within(y, height - top, top))
  }
}
