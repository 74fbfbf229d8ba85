// The prizes for donating equipment (装备捐献).
import { maxScore } from '../../src/items/donation/rules'
import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import { ITEM } from '../items/ids'
import { coins } from '../progression'
import { rows } from '../rows'
import { systems } from '../systems'

// a "_" before an id stands for an item that isn't bound, so that the player can trade it
export default rows(
  'DonateCfg',
  {
    // a row is for donations of at least this many points; there is only one
    key: () => maxScore,
    references: { itemMsg: { to: 'ItemCfg', ids: things => things.map(([id]) => id.replace('_', '')) } },
  },
  [
    {
      itemMsg: [
        [`_${FAKE_ITEM.MONEY_BIND}`, coins(10, systems.so_zhuangbeijuanxian.opens)],
        [`_${ITEM.spiritPearl}`, 3],
        [`_${ITEM.revivalPearl}`, 1],
        [`_${ITEM.teleportStone}`, 5],
      ],
    },
  ],
)
