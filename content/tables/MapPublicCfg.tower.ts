// The conditions for entering the gem tower (百层玉塔). Only its dice lead there, so it has a rule that no player meets.
import { gemTower, storeys } from '../bosses/gemTower'
import { rows } from '../rows'
import { fromLevel, whileOpen } from './MapPublicCfg'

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
