// The claims from the treasure bowl (聚宝盆): free ones after some minutes, others for recharges.
import type { BowlRow } from '../../src/shop/tables'
import { rows } from '../rows'
import { systems } from '../systems'

/**
 * The minutes before each free claim of a day. All ten together must give 200 charms, or 500 with the upgrade, because
 * texts of the game name these sums.
 */
const waits = [0, 3, 5, 10, 15, 20, 25, 30, 40, 50]
const free = waits.map((minutes, i) => ({
  currencyCount: 20,
  upgradeCount: 50,
  wait: minutes * 60,
  level: systems.so_jubaolingfu.opens + 2 * i,
  realRechargeMoney: 0,
  openDay: 1,
}))

/** The claims for a day's recharges, by their total: yuan, charms, and charms with the upgrade. */
const paid = [
  [6, 30, 60],
  [30, 120, 240],
  [98, 300, 600],
  [198, 500, 1000],
].map(([yuan = 0, currencyCount = 0, upgradeCount = 0]) => ({
  currencyCount,
  upgradeCount,
  realRechargeMoney: yuan * 100,
  openDay: 1,
}))

export default rows(
  'JubaopenCfg',
  [...free, ...paid].map((row, i): BowlRow => ({ id: i + 1, ...row })),
)
