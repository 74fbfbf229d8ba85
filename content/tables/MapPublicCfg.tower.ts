import { storeys } from '../gemTower'
import { rows } from '../rows'

// The dice alone lead there: no other way meets this rule.
export default rows(
  'MapPublicCfg',
  { points: { id: 'MapCfg' } },
  storeys.map(({ map }) => ({ id: map, mapIntoRules: ['byDice'], mapIntoRulesPars: [1] })),
)
