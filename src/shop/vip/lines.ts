// The texts about what a membership gives, line by line.
import { GameUtils } from '../../core/GameUtils'
import { rows } from '../../core/rowQueries'
import type { Right } from '../../needs/vipManager'
import type { VipRow } from '../../world/tables'
import { MembershipType } from './rights'
import type { VipDescRow } from './tables'
import { VipManager } from './VipManager'

export interface Line {
  text: string
  /** Whether the level before it doesn't have the right. */
  isNew: boolean
  /** The value that the player has now, in short; empty for none. */
  now: string
  /** Whether the player already has a value at least as good from another membership. */
  isHeld: boolean
}

type Cell = number | string | readonly (number | string)[] | undefined
const cellOf = (row: VipRow | null | undefined, key: string): Cell => row?.[key as Right]
const listOf = (cell: Cell): unknown[] => (cell === undefined ? [] : [cell].flat())

/** The short form of a line, "+p{0}小时" for "每日多领+p{0}小时", with the player's value. */
function shortText({ value }: VipDescRow, now: Cell): string {
  const start = value.search(/\+?p\{0\}/)
  return start < 0 ? '已拥有' : GameUtils.parseText(value.slice(start), listOf(now))
}

/** The lines of a level, in the order of the table. Without a row `before` all of them are new. */
export const linesOf = (row: VipRow, before?: VipRow | null): Line[] =>
  rows('VipDescCfg').flatMap(line => {
    const values = listOf(cellOf(row, line.key))
    if (!values.some(Boolean)) return []
    const old = listOf(cellOf(before, line.key))
    const now = VipManager.checkPermission(line.key as Right)
    // a VIP level that comes with a membership is of no use to a player who has reached it himself
    const held = line.key === 'vip' ? VipManager.levelOn(MembershipType.VIP) : now
    const hasChanged = String(old) !== String(values)
    return {
      text: GameUtils.parseText(line.value, values),
      isNew: !old.some(Boolean) || (line.showNew === 1 && hasChanged),
      now: now ? shortText(line, now as Cell) : '',
      isHeld: values.every(value => Number(value) <= Number(held)),
    }
  })
