import { gifts } from '../pvp/wars'
import { params } from '../rows'

export default params('ConstCfg', {
  /** The least that one gives for the city at once, and what it takes to stand in the ranking. */
  juanXianMinGold: gifts.least,
  juanXianRankGold: gifts.ranked,
})
