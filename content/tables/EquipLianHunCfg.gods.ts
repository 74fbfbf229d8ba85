// What the gear of gods and demons gives at each level of enchanting (神铸附魔), and what the next level costs.
import { GODS, levelsOf } from '../forging/divineSlots'
import { bonusOf } from '../forging/slots'
import { materialOf } from '../materials'
import { rows } from '../rows'

export default rows(
  'EquipLianHunCfg',
  { key: ['weiDu', 'part', 'id'], references: { cumd: 'ItemCfg' } },
  levelsOf('so_shenmofumo').map(({ next, ...level }) => ({
    weiDu: GODS,
    ...level,
    ...bonusOf('so_shenmofumo', level.id),
    ...(next && { cumd: materialOf('so_shenmofumo'), cumCount: next.pieces }),
  })),
)
