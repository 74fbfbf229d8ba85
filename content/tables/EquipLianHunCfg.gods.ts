import { GODS, levelsOf } from '../divineSlots'
import { materialOf } from '../materials'
import { rows } from '../rows'

export default rows(
  'EquipLianHunCfg',
  { key: ['weiDu', 'part', 'id'], points: { cumd: { to: 'ItemCfg', ids: items => [items] } } },
  levelsOf('so_shenmofumo').map(({ next, ...level }) => ({
    weiDu: GODS,
    ...level,
    ...(next && { cumd: materialOf('so_shenmofumo'), cumCount: next.pieces }),
  })),
)
