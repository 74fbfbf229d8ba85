// The sizes and prices of the bags for destinies (命格背包).
import { HUNT_BAG, PAGE, pagePrices } from '../cultivation/destiny'
import { params } from '../rows'

export default params('LieMingConstCfg', {
  huntBag: HUNT_BAG,
  page: PAGE,
  pagePrices: pagePrices.join(),
})
