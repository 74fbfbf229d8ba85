import { getItemName } from '../../items/things/rows'
import { ComponentBase } from '../../ui/panels/UIBase'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import SlotCell, { type SlotLook } from './SlotCell'

const SLOTS = 10

/** A board with the ten ordinary slots, and the chosen one large in the middle. */
export default class SlotBoard extends ComponentBase {
  static override readonly className: string = 'SlotBoard'

  readonly cells = Array.from({ length: SLOTS }, (_, slot) => this.part(`equip${slot}`, SlotCell))
  readonly selectItem = this.part('selectItem', SlotCell)
  readonly effectComp = this.part('effectComp', EffectUIComp)
  readonly txtName = this.label('txtName')
  readonly txtPiece = this.label('txtPiece')
  onChoose: (slot: number) => void = () => {}

  override onLoad(): void {
    super.onLoad()
    for (const slot of this.cells.keys()) this.click(`equip${slot}`, () => this.onChoose(slot))
  }

  show(slots: readonly SlotLook[], selected: number): void {
    for (const [slot, cell] of this.cells.entries()) {
      const look = slots[slot]
      if (look) cell.show(look, { isSelected: slot === selected })
    }
    const chosen = slots[selected]
    if (!chosen) return
    this.selectItem.show({ ...chosen, isDue: false }, { hasTip: true })
    this.txtName.text = chosen.name
    this.txtPiece.text = chosen.item ? getItemName(chosen.item.id) : '未穿戴'
  }
}
