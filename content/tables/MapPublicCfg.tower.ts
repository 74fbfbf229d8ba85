import { gemTower, storeys } from '../bosses/gemTower'
import { rows } from '../rows'
import { fromLevel, whileOpen } from './MapPublicCfg'

// The dice alone lead there: nothing else meets that rule.
export default rows(
  'MapPublicCfg',
  { references: { id: 'MapCfg' } },
  storeys.map(({ map }) => {
    const row = whileOpen(gemTower.id, fromLevel(map, gemTower.opens))
    return {
      ...row,
      mapIntoRules: [...row.mapIntoRules, 'byDice'],
      mapIntoRulesPars: [...row.mapIntoRulesPars, 1],
    }
  }),
)
