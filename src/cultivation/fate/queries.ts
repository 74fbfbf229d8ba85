import type { Row } from '../../config/tables'
import { first, grouped, type Id, rows } from '../../core/rowQueries'

/** The row of a palace of fate (逆天改命) at a level. */
export function getYiJinFaSuiData(pos: Id, lv: Id): Row<'NiTianGaiMingCfg'> | undefined
/** All rows of the palaces of fate, grouped by palace. */
export function getYiJinFaSuiData(): Row<'NiTianGaiMingCfg'>[][]
export function getYiJinFaSuiData(pos?: Id, lv: Id = '') {
  if (pos) return first('NiTianGaiMingCfg', { pos, lv })
  const positions: Row<'NiTianGaiMingCfg'>[][] = []
  for (const [position, group] of grouped(rows('NiTianGaiMingCfg'), row => Number(row.pos)))
    positions[position - 1] = group
  return positions
}
