// The materials that remain when divine gear (神装) and relics (圣物) are taken apart. This never happens automatically.
import { type DecomposeRow, DIVINE, GEAR } from '../../src/forging/decompose/tables'
import { relicId, relics, relicTiers } from '../forging/artifacts'
import { pieceId, slotOf, workshops } from '../forging/godly'
import { materialOf } from '../materials'
import { rows } from '../rows'

export default rows('DecomposeCfg', { references: { id: 'EquipCfg', item: 'ItemCfg' } }, [
  ...workshops.flatMap(({ pieces }, i) =>
    pieces.map(
      (_, n): DecomposeRow => ({
        id: pieceId(slotOf(i, n)),
        type: DIVINE,
        isShow: 1,
        sortIndex: 7,
        typeName: '神装',
        index: slotOf(i, n),
        item: [[materialOf('so_shenzhuang1'), 2 + i] as const],
      }),
    ),
  ),
  ...relicTiers.flatMap((_, t) =>
    Array.from(
      relics.keys(),
      (slot): DecomposeRow => ({
        id: relicId(t + 1, slot),
        type: GEAR,
        isShow: 1,
        sortIndex: 8,
        typeName: '圣物',
        index: t * relics.length + slot,
        item: [[materialOf('so_xianqi'), 3 * (t + 1)] as const],
      }),
    ),
  ),
])
