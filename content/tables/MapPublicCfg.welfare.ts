// The conditions for entering the maps of the welfare bosses (福利首领).
import { squares } from '../bosses/welfare'
import { rows } from '../rows'
import { fromLevel } from './MapPublicCfg'

export default rows(
  'MapPublicCfg',
  { references: { id: 'MapCfg' } },
  squares.map(({ map, level, day }) => {
    const row = fromLevel(map, level)
    return {
      ...row,
      text1: day > 1 ? `${row.text1}，开服第${day}天` : row.text1,
      mapIntoRules: [...row.mapIntoRules, 'checkKaiFuDay'],
      mapIntoRulesPars: [...row.mapIntoRulesPars, day],
    }
  }),
)
