import type { ViewPlayerInfo } from '../../../protocol/codec'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { Label } from '../../engine/page/Label'
import { Row, widget } from '../../engine/page/View'
import BagCell from '../../items/bag/BagCell'
import type { Item } from '../../items/things/stock'
import { type Slot, showWorn } from '../../items/worn/wornSlot'
import { ComponentBase } from '../../ui/panels/UIBase'
import { TipsComp } from '../../ui/tips/TipsComp'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import RoleModelComp from '../../world/figures/RoleModelComp'

/** A slot on the board, with its piece. */
export interface Worn {
  at: Slot
  item: Item | null | undefined
  /** Whether the player can take the piece off here. */
  isFree: boolean
  /** A number in the corner of the slot. */
  level?: number
  /** The picture of the empty slot. */
  place?: string | undefined
  /** The remaining time of a lent piece. An expired one is grey. */
  time?: string
  isOver?: boolean
}
class WornRow extends Row<Worn> {
  readonly cell = this.part('cell', BagCell)
  readonly tip = widget(this.node, TipsComp)
  readonly place = this.sprite('place')
  readonly txt_Lv = this.label('txt_Lv')
  readonly txt_time = this.label('txt_time')

  show({ at, item, isFree, level = 0, place = '', time = '', isOver = false }: Worn): void {
    this.place.frame = item ? '' : place
    this.txt_time.text = time
    this.txt_time.node.active = time !== ''
    this.mark('gray', isOver)
    showWorn(this.cell, this.tip, at, item, { isFree })
    this.txt_Lv.text = `${level}`
    this.txt_Lv.node.active = level > 0
  }
}

/** A button that opens a window with further pieces. */
export interface Door {
  text: string
  open(): void
}
class DoorRow extends Row<Door> {
  readonly caption = widget(this.node, Label)

  override onLoad(): void {
    this.click('', () => this.data.open())
  }
  show({ text }: Door): void {
    this.caption.text = text
  }
}

/** A player's figure between the pieces that he wears. */
export default class GearBoard extends ComponentBase {
  static override readonly className: string = 'GearBoard'

  readonly left = this.list('left', WornRow)
  readonly right = this.list('right', WornRow)
  readonly below = this.list('below', WornRow)
  readonly doors = this.list('doors', DoorRow)
  readonly model = this.part('model', RoleModelComp)
  readonly aura = this.part('aura', EffectUIComp)

  /** Shows the figure of another player, or the player's own. */
  showModel(other: ViewPlayerInfo | null): void {
    this.model.showPlayer(other?.eyePlayer)
  }
  /** Shows the aura of divine might (神威) of that player. Each level has its own effect. */
  showMight(other: ViewPlayerInfo | null): void {
    const level = other ? (other.eyePlayer?.fengHaoLv ?? 0) : GameAPI.getPlayerValue(ATT.net_fenghao_lv)
    const effect = Number(level) > 0 ? DataManager.getData('ShenweiCfg', Number(level))?.res : 0
    if (effect) this.aura.play(Number(effect))
    else this.aura.stopPlay()
  }
}
