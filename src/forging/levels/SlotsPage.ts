import { Lang } from '../../config/Lang'
import { ItemConst } from '../../items/things/ItemConst'
import { RaisingPage } from './RaisingPage'
import SlotBoard from './SlotBoard'

/** A page for the ten slots that everybody has, worn or not. */
export abstract class SlotsPage extends RaisingPage {
  readonly equipBox = this.part('equipBox', SlotBoard)
  protected readonly effectComp = this.equipBox.effectComp
  protected readonly names: readonly string[] = Lang.placenames
  protected readonly places: readonly string[] = ItemConst.rolePlaceImgs

  override onLoad(): void {
    super.onLoad()
    this.equipBox.onChoose = slot => this.choose(slot)
  }

  /** Nothing before the first level. */
  protected levelText(level: number): string {
    return level ? `${level}级` : ''
  }

  protected override showSlots(): void {
    const slots = this.names.map((name, slot) => ({
      name,
      item: this.wornIn(slot),
      place: this.places[slot] ?? '',
      level: this.levelText(this.levelOf(slot)),
      isDue: this.isDue(slot),
    }))
    this.equipBox.show(slots, this.selectIndex)
    super.showSlots()
  }
}
