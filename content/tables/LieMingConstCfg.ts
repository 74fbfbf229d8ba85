import { HUNT_BAG, PAGE, pagePrices } from '../cultivation/destiny'
import { params } from '../rows'

export default params('LieMingConstCfg', {
  huntBag: HUNT_BAG,
  page: PAGE,
  pagePrices: pagePrices.join(),
})
