// The donations to a guild (行会捐献): coins for everybody, and charms for players who want to be first in its ranking.
import { COST_MONEY_TYPE } from '../../src/config/enums'
import { charms, coins } from '../progression'
import { rows } from '../rows'

const { MONEY_ALL, GOLD_ALL } = COST_MONEY_TYPE

/** The level whose income sets the donation in coins, which is the same for all members. */
const PRICE_LEVEL = 30

// windows know the two by their order
export default rows('FamilyJuanxianCfg', { key: ['kind'] }, [
  { kind: MONEY_ALL, count: Math.round(coins(5, PRICE_LEVEL) / 100) * 100, contribute: 20, everyCount: 5 },
  { kind: GOLD_ALL, count: charms(5), contribute: 30, everyCount: 3 },
])
