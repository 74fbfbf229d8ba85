// The contents of the chests of the treasure hunt (荒野寻宝), by the day of the server.
import { ITEM_ID } from '../../src/items/things/ItemConst'
import { ITEM } from '../items/ids'
import { materialOf } from '../materials'
import { rows } from '../rows'

/** The last day of the first chests, which help beginners. Later ones have more materials. */
const FIRST_WEEK = 7

export default rows('TanbaoCfg', { references: { items: 'ItemCfg' } }, [
  {
    id: '1',
    startTime: 1,
    endTime: FIRST_WEEK,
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
    startTime: FIRST_WEEK + 1,
    items: [
      [ITEM.purse, 2],
      [ITEM.insightPill, 1],
      [ITEM.revivalPearl, 1],
      [materialOf('so_qianghua'), 4],
      [materialOf('so_chibang'), 2],
      [materialOf('so_chongwu'), 2],
      [ITEM_ID.HDSS_ID, 1],
    ],
  },
])
