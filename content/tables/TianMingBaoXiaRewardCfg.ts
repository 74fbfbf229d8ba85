// The prizes in the box of destiny (天命宝匣), by the day of the server.
import { box, boxes } from '../events/hunts'
import { rows } from '../rows'

export default rows(
  'TianMingBaoXiaRewardCfg',
  { key: ['kaiFuActivityId', 'openDay', 'paixu'], references: { itemId: ['ItemCfg', 'EquipCfg'] } },
  boxes.flatMap(({ days: openDay, prizes }) =>
    prizes.map(([itemId, itemCount], i) => ({
      kaiFuActivityId: box.id,
      openDay,
      itemId,
      itemCount,
      paixu: i + 1,
    })),
  ),
)
