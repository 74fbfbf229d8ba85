// The categories in the auction house (拍卖行), each with the `classify` of the items that belong to it.
import { rows } from '../rows'
import { CATEGORY } from './ItemCfg'

export default rows('AuctionRoleCfg', [
  { id: 1, name: '装备', classify: [CATEGORY.weaponsAndClothes, CATEGORY.otherGear] },
  { id: 2, name: '药品', classify: [CATEGORY.medicine] },
  { id: 3, name: '材料', classify: [CATEGORY.material] },
  { id: 4, name: '宝物', classify: [CATEGORY.treasure] },
])
