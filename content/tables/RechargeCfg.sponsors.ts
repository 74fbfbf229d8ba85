// The prices of the three sponsorships (星耀、钻石、王者特权).
import { sponsorships, Track } from '../../src/shop/vip/rights'
import { rows } from '../rows'
import { product } from './RechargeCfg'

export default rows('RechargeCfg', [
  product(Number(sponsorships[Track.GOLD]), 'huangjin', '星耀特权', 30),
  product(Number(sponsorships[Track.DIAMOND]), 'zuanshi', '钻石特权', 98),
  product(Number(sponsorships[Track.KING]), 'wangzhe', '王者特权', 328),
])
