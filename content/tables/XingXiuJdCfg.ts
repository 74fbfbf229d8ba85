// The price of identifying a dusty piece of a constellation (星宿鉴定).
import { IDENTIFYING_MINUTES } from '../cultivation/constellations'
import { CONSTELLATIONS, dustyIdOf, gearSets } from '../items/sets'
import { coins } from '../progression'
import { rows } from '../rows'

export default rows(
  'XingXiuJdCfg',
  { key: ['itemId'], references: { itemId: 'EquipCfg' } },
  gearSets.stars.tiers.flatMap(({ from }, tier) =>
    CONSTELLATIONS.map((_, i) => ({
      itemId: dustyIdOf(tier + 1, i),
      needMoney: coins(IDENTIFYING_MINUTES, from),
    })),
  ),
)
