import { ITEM } from '../items/ids'
import { materialOf } from '../materials'
import { rows } from '../rows'

/** In the first week one needs lessons and room, later what everything grows on. */
const week = 7

export default rows('TanbaoCfg', { references: { items: 'ItemCfg' } }, [
  {
    id: '1',
    startTime: 1,
    endTime: week,
    items: [
      [ITEM.purse, 1],
      [ITEM.insightPill, 1],
      [ITEM.revivalPearl, 1],
      [ITEM.spiritPearl, 2],
      [ITEM.bagExtension, 1],
      [materialOf('so_qianghua'), 3],
    ],
  },
  {
    id: '2',
    startTime: week + 1,
    items: [
      [ITEM.purse, 2],
      [ITEM.insightPill, 1],
      [ITEM.revivalPearl, 1],
      [materialOf('so_qianghua'), 4],
      [materialOf('so_chibang'), 2],
      [materialOf('so_chongwu'), 2],
      ['100000', 1],
    ],
  },
])
