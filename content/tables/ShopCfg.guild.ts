// The token for founding a guild (行会令牌). A newcomer earns its price in twenty minutes.
import { COST_MONEY_TYPE } from '../../src/config/enums'
import { ITEM } from '../items/ids'
import { coins } from '../progression'
import { rows } from '../rows'
import { systems } from '../systems'
import { SHOP_PAGE } from './ShopCfg'

const { opens } = systems.so_hanghui

export default rows('ShopCfg', { key: ['shopId'], references: { itemId: 'ItemCfg' } }, [
  {
    // the window for founding a guild knows this id
    shopId: 'S2_290901',
    itemId: ITEM.guildToken,
    itemCount: 1,
    maxBuyCount: 1,
    currPrice: Math.round(coins(20, opens) / 100) * 100,
    moneyType: COST_MONEY_TYPE.MONEY_ALL,
    type: SHOP_PAGE.coins,
    isShow: 1,
    index: 50,
    buylv: opens,
  },
])
