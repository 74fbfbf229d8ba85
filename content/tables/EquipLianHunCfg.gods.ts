import { GODS, levelsOf } from '../forging/divineSlots'
import { shareOf } from '../forging/slots'
import { materialOf } from '../materials'
import { rows } from '../rows'

export default rows(
  'EquipLianHunCfg',
  { key: ['weiDu', 'part', 'id'], references: { cumd: { to: 'ItemCfg', ids: items => [items] } } },
  levelsOf('so_shenmofumo').map(({ next, ...level }) => ({
    weiDu: GODS,
    ...level,
    ...shareOf('so_shenmofumo', level.id),
    ...(next && { cumd: materialOf('so_shenmofumo'), cumCount: next.pieces }),
  })),
)
