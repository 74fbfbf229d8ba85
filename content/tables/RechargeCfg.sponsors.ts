// The prices of the three sponsorships (星耀、钻石、王者特权).
import { MembershipType, sponsorships } from '../../src/shop/vip/rights'
import { rows } from '../rows'
import { product } from './RechargeCfg'

export default rows('RechargeCfg', [
  product(Number(sponsorships[MembershipType.GOLD]), 'huangjin', '星耀特权', 30),
  product(Number(sponsorships[MembershipType.DIAMOND]), 'zuanshi', '钻石特权', 98),
  product(Number(sponsorships[MembershipType.KING]), 'wangzhe', '王者特权', 328),
])
