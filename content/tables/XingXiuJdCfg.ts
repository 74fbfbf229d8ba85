import { SEEING } from '../cultivation/constellations'
import { dipper, dustyOf, gearSets } from '../items/sets'
import { coins } from '../progression'
import { rows } from '../rows'

export default rows(
  'XingXiuJdCfg',
  { key: ['itemId'], references: { itemId: 'EquipCfg' } },
  gearSets.stars.tiers.flatMap(({ from }, tier) =>
    dipper.map((_, i) => ({ itemId: dustyOf(tier + 1, i), needMoney: coins(SEEING, from) })),
  ),
)
