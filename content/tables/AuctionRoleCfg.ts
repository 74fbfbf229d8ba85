import { rows } from '../rows'

// The kinds that one chooses from, each with the `classify` of what belongs to it.
export default rows('AuctionRoleCfg', [
  { id: 1, name: '装备', classify: [1, 2] },
  { id: 2, name: '药品', classify: [102] },
  { id: 3, name: '材料', classify: [103] },
  { id: 4, name: '宝物', classify: [104] },
])
