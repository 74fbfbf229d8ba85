// The parameters of donations for the siege (沙城捐献).
import { gifts } from '../pvp/wars'
import { params } from '../rows'

export default params('ConstCfg', {
  /** The smallest donation, and the total that a player needs to be in the ranking. */
  juanXianMinGold: gifts.least,
  juanXianRankGold: gifts.ranked,
})
