import { params } from '../rows'
import { SHOP_FROM } from '../social/guilds'

export default params('FamilyConstCfg', {
  /** The longest name, in characters. */
  rollFreeCount: 7,
  createItem: '290901',
  joinLevel: '30,40,50,60,80,100',
  /** To the third day of a server one may try another guild after an hour, from then on the next morning. */
  exitApplyHours: '3#1,12',
  shopopenfamilylv: SHOP_FROM,
  redBagMinCount: 10,
  redBagMaxCount: 100,
  redBagGoldMin: 100,
  redBagGoldMax: 100_000,
  storeMax: 100,
  /** Charms; and the hours that a leader must have been away. */
  tanHeConsume: 100,
  tanHeHours: 72,
})
