import { GODS, levelsOf } from '../forging/divineSlots'
import { materialOf } from '../materials'
import { rows } from '../rows'

// The spirits in the gear of gods and demons.
export default rows(
  'EquipCuiLianCfg',
  { key: ['weiDu', 'part', 'id'], references: { cumd: 'ItemCfg' } },
  levelsOf('so_shenmofuling').map(({ next, ...level }) => ({
    weiDu: GODS,
    ...level,
    ...(next && { cumd: [materialOf('so_shenmofuling')], cumCount: [next.pieces] }),
  })),
)
