// The rules of guilds (行会).
import { ITEM } from '../items/ids'
import { params } from '../rows'
import { SHOP_FROM } from '../social/guilds'

export default params('FamilyConstCfg', {
  /** The longest name of a guild, in characters. The parameter's name says something else. */
  rollFreeCount: 7,
  /** The price of founding a guild. */
  createItem: ITEM.guildToken,
  /** The levels among which the leader chooses what applicants need. */
  joinLevel: '30,40,50,60,80,100',
  /** Hours until a player who left may join another guild: 1 on the first two days of the server, then 12. */
  exitApplyHours: '3#1,12',
  shopopenfamilylv: SHOP_FROM,
  /** Red packets for members: the number of shares, and the charms in all of them. */
  redBagMinCount: 10,
  redBagMaxCount: 100,
  redBagGoldMin: 100,
  redBagGoldMax: 100_000,
  /** How many pieces of equipment fit into the guild's store. */
  storeMax: 100,
  /** The price in charms of removing a leader (弹劾), and for how many hours he must have been away. */
  tanHeConsume: 100,
  tanHeHours: 72,
})
