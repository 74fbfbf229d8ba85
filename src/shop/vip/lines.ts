// What a membership brings, line by line.
import { GameUtils } from '../../core/GameUtils'
import { rows } from '../../core/rowQueries'
import type { Right } from '../../needs/vipManager'
import type { VipRow } from '../../world/tables'
import { Track } from './rights'
import type { VipDescRow } from './tables'
import { VipManager } from './VipManager'

export interface Line {
  text: string
  /** The level before it has less. */
  isNew: boolean
  /** What the player has of it now, as short as it can be said; empty for nothing. */
  now: string
  /** The player has as much by another membership. */
  isHeld: boolean
}

type Cell = number | string | readonly (number | string)[] | undefined
const cellOf = (row: VipRow | null | undefined, key: string): Cell => row?.[key as Right]
const listOf = (cell: Cell): unknown[] => (cell === undefined ? [] : [cell].flat())

/** "+p{0}小时" of "每日多领+p{0}小时". */
function shortly({ value }: VipDescRow, now: Cell): string {
  const at = value.search(/\+?p\{0\}/)
  return at < 0 ? '已拥有' : GameUtils.parseText(value.slice(at), listOf(now))
}

/** In the order of the table. Without a row before it all are new. */
export const linesOf = (row: VipRow, before?: VipRow | null): Line[] =>
  rows('VipDescCfg').flatMap(line => {
    const values = listOf(cellOf(row, line.key))
    if (!values.some(Boolean)) return []
    const old = listOf(cellOf(before, line.key))
    const now = VipManager.checkPermission(line.key as Right)
    const held = line.key === 'vip' ? VipManager.levelOn(Track.VIP) : now
    const hasChanged = String(old) !== String(values)
    return {
      text: GameUtils.parseText(line.value, values),
      isNew: !old.some(Boolean) || (line.showNew === 1 && hasChanged),
      now: now ? shortly(line, now as Cell) : '',
      isHeld: values.every(value => Number(value) <= Number(held)),
    }
  })
