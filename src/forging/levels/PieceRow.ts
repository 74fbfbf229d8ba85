import { Row } from '../../engine/page/View'
import SlotCell, { type SlotLook } from './SlotCell'

/** A slot as a row of a list. */
export interface PieceLook extends SlotLook {
  slot: number
  /** The kind of piece, as its tip shows it. */
  type: string
}

export class PieceRow extends Row<PieceLook> {
  readonly cell = this.part('cell', SlotCell)
  readonly txtName = this.label('txtName')
  readonly txt_type = this.label('txt_type')
  readonly txt_lv = this.label('txt_lv')

  show(look: PieceLook): void {
    // the level stands next to the cell, in `txt_lv`
    this.cell.show({ ...look, level: '' })
    this.txtName.text = look.name
    this.txt_type.text = look.type
    this.txt_lv.text = look.level
  }
}
