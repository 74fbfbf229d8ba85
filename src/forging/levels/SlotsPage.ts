import { Lang } from '../../config/Lang'
import { ItemConst } from '../../items/things/ItemConst'
import { RaisingPage } from './RaisingPage'
import SlotBoard from './SlotBoard'

/** The base of pages for the ten ordinary slots, which can be raised without a piece, too. */
export abstract class SlotsPage extends RaisingPage {
  readonly equipBox = this.part('equipBox', SlotBoard)
  protected readonly effectComp = this.equipBox.effectComp
  protected readonly names: readonly string[] = Lang.placenames
  protected readonly emptyPictures: readonly string[] = ItemConst.rolePlaceImgs

  override onLoad(): void {
    super.onLoad()
    this.equipBox.onChoose = slot => this.choose(slot)
  }

  /** The text for a level; empty before the first one. */
  protected levelText(level: number): string {
    return level ? `${level}级` : ''
  }

  protected override showSlots(): void {
    const slots = this.names.map((name, slot) => ({
      name,
      item: this.wornIn(slot),
      emptyPicture: this.emptyPictures[slot] ?? '',
      level: this.levelText(this.levelOf(slot)),
      isDue: this.isDue(slot),
    }))
    this.equipBox.show(slots, this.selectIndex)
    super.showSlots()
  }
}
