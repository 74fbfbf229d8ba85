import { EquipMagicType } from '../../config/enums'
import { MagicManager } from '../../core/MagicManager'
import { getEquipConfigById } from '../../items/things/rows'
import type { Item } from '../../items/things/stock'
import { ownAttributes } from '../../items/worn/attributes'
import AttrBaseComp, { type AttrEntry } from '../../ui/costs/AttrBaseComp'
import PieceStrip from './PieceStrip'
import type { BestPiece } from './tables'
import { type Coming, WorkshopPage } from './WorkshopPage'
import { named, piecesOf } from './workshops'

/** One line for each attribute of a piece; it may have the same one several times. */
export function attributesOf({ id, randomMagics }: Item): AttrEntry[] {
  const row = getEquipConfigById(id)
  const all: (readonly [id: string, value: unknown, isMore?: boolean])[] = randomMagics.length
    ? randomMagics.map(({ type, attribute, amount }) => [
        attribute,
        amount,
        type > EquipMagicType.ShenZhuangStarMagic,
      ])
    : row
      ? ownAttributes(row, 'mainAttr')
      : []
  return all
    .filter(([magic]) => MagicManager.isShowMagicId(magic))
    .map(([magic, value, isMore]) => ({
      name: MagicManager.getMagicNameById(magic) ?? '',
      value: MagicManager.getMagicAttrTxt(magic, value, { onlyValue: true }),
      ...(isMore && { sysColor: '#ffb45a' }),
    }))
}

/** A page on which something is done to a piece that is there already, in the bag or worn. */
export abstract class PiecePage extends WorkshopPage {
  readonly pieces = this.part('pieces', PieceStrip)
  readonly attributes = this.part('attributes', AttrBaseComp)

  protected abstract isFor(piece: Item): boolean

  override onLoad(): void {
    super.onLoad()
    this.pieces.onChoose = piece => this.showPiece(piece)
  }
  protected showPlace({ place }: BestPiece, { anew }: Coming): void {
    this.pieces.show(
      piecesOf(place).filter(piece => this.isFor(piece)),
      { anew },
    )
  }
  protected showPiece(piece: Item | undefined): void {
    this.attributes.show(piece ? attributesOf(piece) : [])
    this.btnDo.interactable = this.isReady
  }

  /** All is chosen that it takes. */
  protected get isReady(): boolean {
    return this.pieces.chosen !== undefined
  }

  /** The chosen piece. */
  protected get named() {
    const { chosen } = this.pieces
    return chosen && named(chosen)
  }
}
