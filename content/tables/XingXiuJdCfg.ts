import { SEEING } from '../constellations'
import { coins } from '../progression'
import { rows } from '../rows'
import { dipper, dustyOf, gearSets } from '../sets'

export default rows(
  'XingXiuJdCfg',
  { key: ['itemId'], points: { itemId: 'EquipCfg' } },
  gearSets.stars.tiers.flatMap(({ from }, tier) =>
    dipper.map((_, i) => ({ itemId: dustyOf(tier + 1, i), needMoney: coins(SEEING, from) })),
  ),
)
