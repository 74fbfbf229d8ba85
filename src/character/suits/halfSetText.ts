// The text about sets with two bonuses: one for half of the pieces and one for all of them.
import { COLOR_CONST } from '../../config/enums'
import type { Row } from '../../config/tables'
import { HtmlUtils } from '../../core/HtmlUtils'
import { MagicManager, type Magics } from '../../core/MagicManager'
import { getEquipConfigById, getItemName } from '../../items/things/rows'
import type { Item } from '../../items/things/stock'
import { END } from '../../items/worn/attributes'
import type { Reached } from './halfSetLevel'
import { tierOf } from './SetSlot'

export type SuitRow = Row<'EquipSuitCfg'>

const { DEFAULT_MAIN: PLAIN, GREEN, RED } = COLOR_CONST
const highlight = (text: string, isLit: boolean): string => HtmlUtils.setColor(text, isLit ? GREEN : PLAIN)

/** One of the two bonuses of a set. */
export interface SetBonus {
  name: string
  /** How many pieces the bonus needs. */
  needs: number
  /** The shown number of pieces, if it isn't that of all worn ones. */
  shown?: number
  magic: Magics
  magicPars: readonly unknown[] | undefined
  /** A text after the attributes. */
  desc: string
}

/** The names of the pieces. A name is highlighted if the player wears this piece or a better one in its slot. */
function names(equips: readonly string[], worn: readonly (Item | undefined)[], gap: string): string {
  return equips
    .map(id => {
      const piece = getEquipConfigById(id)
      return highlight(getItemName(id), !!piece && tierOf(worn[piece.putSpace]) >= piece.itemLv)
    })
    .join(gap)
}

function attributesText({ magic, magicPars }: SetBonus, hidden: readonly string[] = []): string {
  const [ids, values] = MagicManager.getNewMagicsAndPars(magic, magicPars ?? null)
  return ids
    .map((id, i) =>
      hidden.includes(String(id)) ? '' : MagicManager.getMagicAttrTxt(id, values[i], { join: ':' }) + END,
    )
    .join('')
}

/**
 * The text of a set. `isActive` highlights the reached bonuses; for the next level only the names of matching pieces
 * are highlighted.
 */
export function halfSetText(
  { equips, tipshideatt }: SuitRow,
  worn: readonly (Item | undefined)[],
  reached: Reached | undefined,
  isActive: boolean,
  bonuses: readonly SetBonus[],
  gap = ' ',
): string {
  const count = reached?.count ?? 0
  const parts = bonuses.map(bonus => {
    const { name, needs, shown = count, desc } = bonus
    const isReached = count >= needs
    const gives = isActive && isReached
    const number = HtmlUtils.setColor(shown, isReached ? GREEN : RED)
    const heading = highlight(`${name}(`, gives) + number + highlight(`/${needs})`, gives)
    return heading + END + highlight(attributesText(bonus, tipshideatt) + desc, gives)
  })
  return [names(equips, worn, gap), '', ...parts].join(END)
}
