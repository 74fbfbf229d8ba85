import { getRealItems } from '../../items/things/queries'
import { getEquipConfigById, getItemName } from '../../items/things/rows'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import { type PieceLook, PieceRow } from './PieceRow'
import { RaisingPage } from './RaisingPage'
import SlotCell from './SlotCell'

/**
 * The base of pages that list the worn pieces, since only slots with a piece can be raised. Awakening, which needs no
 * piece, lists all slots in the same way.
 */
export abstract class PiecesPage extends RaisingPage {
  readonly listComp = this.list('listComp', PieceRow)
  readonly itemCell = this.part('boxRight/itemCell', SlotCell)
  protected readonly effectComp = this.part('boxRight/effectComp', EffectUIComp)

  override onLoad(): void {
    super.onLoad()
    this.listComp.selectedCallBack = (_row, _index, _before, piece) => {
      if (piece && piece.slot !== this.selectIndex) this.choose(piece.slot)
    }
  }

  /** The rows of the list, sorted by slot. */
  protected get pieces(): PieceLook[] {
    return getRealItems(this.track.container)
      .map(item => {
        const slot = item.currentIndexY
        const level = this.levelOf(slot)
        return {
          slot,
          item,
          // only slots with a piece are listed
          emptyPicture: '',
          name: getItemName(item.id),
          level: level ? `${level}级` : '',
          type: getEquipConfigById(item.id)?.type_str ?? '',
          isDue: this.isDue(slot),
        }
      })
      .sort((a, b) => a.slot - b.slot)
  }

  protected override showSlots(): void {
    const { pieces } = this
    const index = Math.max(
      0,
      pieces.findIndex(({ slot }) => slot === this.selectIndex),
    )
    const chosen = pieces[index]
    this.boxRight.active = chosen !== undefined
    const isNew = chosen?.slot !== this.selectIndex
    // the chosen piece may have been taken off
    this.selectIndex = chosen?.slot ?? -1
    this.listComp.data = pieces
    this.listComp.selectedId = index
    if (chosen) this.itemCell.show({ ...chosen, level: '', isDue: false }, { hasTip: true })
    super.showSlots()
    if (isNew && chosen) this.showStep()
  }
  protected override showStep(): void {
    if (this.selectIndex >= 0) super.showStep()
  }
}
