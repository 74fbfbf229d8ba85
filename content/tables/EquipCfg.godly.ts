import type { EquipRow } from '../../src/items/tables'
import { pieceId, workshops } from '../forging/godly'
import { rows } from '../rows'
import { systems } from '../systems'
import { glow } from './ItemCfg'

// Divine gear. What a piece can do is its own: it is told when a player appraises it.

const PLACE = 11
const ALL = 3
const RED = 6

export default rows(
  'EquipCfg',
  { key: ['itemId'] },
  workshops.flatMap(({ system, pieces }, i) =>
    pieces.map(([name, iconId], n): EquipRow => {
      const putSpace = i * 2 + n
      return {
        itemId: pieceId(putSpace),
        name,
        iconId,
        quality: RED,
        typeMain: PLACE,
        type_str: '神装',
        otherIndex: PLACE,
        putSpace,
        itemLv: systems[system].opens,
        needLv: systems[system].opens,
        needJob: ALL,
        classify: 2,
        dropEffect: glow(RED),
      }
    }),
  ),
)
