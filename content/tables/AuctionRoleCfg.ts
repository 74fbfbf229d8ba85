// The categories in the auction house (拍卖行), each with the `classify` of the items that belong to it.
import { rows } from '../rows'

export default rows('AuctionRoleCfg', [
  { id: 1, name: '装备', classify: [1, 2] },
  { id: 2, name: '药品', classify: [102] },
  { id: 3, name: '材料', classify: [103] },
  { id: 4, name: '宝物', classify: [104] },
])
