// What the gear of gods and demons gives at each level of infusing (神铸附灵), and what the next level costs.
import { GODS, levelsOf } from '../forging/divineSlots'
import { materialOf } from '../materials'
import { rows } from '../rows'

export default rows(
  'EquipCuiLianCfg',
  { key: ['weiDu', 'part', 'id'], references: { cumd: 'ItemCfg' } },
  levelsOf('so_shenmofuling').map(({ next, ...level }) => ({
    weiDu: GODS,
    ...level,
    ...(next && { cumd: [materialOf('so_shenmofuling')], cumCount: [next.pieces] }),
  })),
)
