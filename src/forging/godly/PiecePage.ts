import { EquipMagicType } from '../../config/enums'
import { MagicManager } from '../../core/MagicManager'
import { getEquipConfigById } from '../../items/things/rows'
import type { Item } from '../../items/things/stock'
import { ownAttributes } from '../../items/worn/attributes'
import AttrBaseComp, { type AttrEntry } from '../../ui/costs/AttrBaseComp'
import PieceStrip from './PieceStrip'
import type { BestPiece } from './tables'
import { type Reason, WorkshopPage } from './WorkshopPage'
import { piecesOf, positionOf } from './workshops'

/** A line for each attribute of a piece, which may have the same one several times. */
export function attributesOf({ id, randomMagics }: Item): AttrEntry[] {
  const row = getEquipConfigById(id)
  // attributes that don't come from the piece's stars have a colour of their own
  const randomLines = randomMagics.map(
    ({ type, attribute, amount }) => [attribute, amount, type > EquipMagicType.ShenZhuangStarMagic] as const,
  )
  const fixedLines = row ? ownAttributes(row, 'mainAttr') : []
  // a piece for which no attributes were drawn has those of its row
  const all: (readonly [id: string, value: unknown, isColoured?: boolean])[] = randomMagics.length
    ? randomLines
    : fixedLines
  return all
    .filter(([magic]) => MagicManager.isShowMagicId(magic))
    .map(([magic, value, isColoured]) => ({
      name: MagicManager.getMagicNameById(magic) ?? '',
      value: MagicManager.getMagicAttrTxt(magic, value, { onlyValue: true }),
      ...(isColoured && { sysColor: '#ffb45a' }),
    }))
}

/** The base of pages that work on an existing piece, in the bag or worn. */
export abstract class PiecePage extends WorkshopPage {
  readonly pieces = this.part('pieces', PieceStrip)
  readonly attributes = this.part('attributes', AttrBaseComp)

  /** Whether the page can work on a piece. Only such pieces are listed. */
  protected abstract isFor(piece: Item): boolean

  override onLoad(): void {
    super.onLoad()
    this.pieces.onChoose = piece => this.showPiece(piece)
  }
  protected showPlace({ place }: BestPiece, { isNewChoice }: Reason): void {
    this.pieces.show(
      piecesOf(place).filter(piece => this.isFor(piece)),
      { selectsFirst: isNewChoice },
    )
  }
  protected showPiece(piece: Item | undefined): void {
    this.attributes.show(piece ? attributesOf(piece) : [])
    this.btnDo.interactable = this.isReady
  }

  /** Whether everything that the work needs is chosen. */
  protected get isReady(): boolean {
    return this.pieces.chosen !== undefined
  }

  /** The position of the chosen piece, for requests. */
  protected get position() {
    const { chosen } = this.pieces
    return chosen && positionOf(chosen)
  }
}
