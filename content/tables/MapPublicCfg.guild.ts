// The conditions for entering the guild's den (行会魔窟).
import { rows } from '../rows'
import { den } from '../social/guildHunts'
import { fromLevel } from './MapPublicCfg'

const { mapIntoRules, mapIntoRulesPars, text1, text2, ...level } = fromLevel(den.map, den.opens)

export default rows('MapPublicCfg', { references: { id: 'MapCfg' } }, [
  {
    ...level,
    mapIntoRules: [...mapIntoRules, 'checkFamilyLv'],
    mapIntoRulesPars: [...mapIntoRulesPars, den.guildLevel],
    text1: `${text1}，且行会达到${den.guildLevel}级`,
    text2: `${text2}，行会需达到${den.guildLevel}级`,
  },
])
