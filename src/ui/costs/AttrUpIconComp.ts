import { COLOR_CONST } from '../../config/enums'
import type { Magics, MagicValues } from '../../core/MagicManager'
import { MagicManager } from '../../core/MagicManager'
import { ComponentBase } from '../panels/UIBase'
import { type AttrEntry, AttrRow, isHighlighted } from './AttrBaseComp'

class GainRow extends AttrRow {
  protected override paint(entry: AttrEntry): void {
    for (const label of [this.txt_magic, this.txt_par, this.txt_up])
      label.color = isHighlighted(entry) ? COLOR_CONST.PINK : ''
  }
}

/** The attributes of a level, with an arrow and the gain where the next level has more. */
export default class AttrUpIconComp extends ComponentBase {
  static override readonly className: string = 'AttrUpIconComp'

  readonly rows = this.list('list', GainRow)

  /** Shows attributes by their ids, with their values in the same order, and those of the next level. */
  init(magics: Magics, values: MagicValues, nextMagics: Magics = null, nextValues: MagicValues = null): void {
    this.rows.data = MagicManager.getCompareMagicAttr(magics, values, nextMagics, nextValues)
  }
  /** The number of lines. */
  get getAttrLen(): number {
    return this.rows.count
  }
}
