import { events } from '../events'
import { rows } from '../rows'
import { fromLevel } from './MapPublicCfg'

export default rows(
  'MapPublicCfg',
  { points: { id: 'MapCfg' } },
  events.map(({ id, map, opens }) => {
    const level = fromLevel(map, opens)
    return {
      ...level,
      mapIntoRules: [...level.mapIntoRules, 'checkActivityOpen'],
      mapIntoRulesPars: [...level.mapIntoRulesPars, id],
    }
  }),
)
