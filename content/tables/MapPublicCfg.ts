import { rows } from '../rows'

export const fromLevel = (id: string, level: number) => ({
  id,
  mapIntoRules: ['checkLv'],
  mapIntoRulesPars: [level],
  text1: `等级达到${level}级`,
  text2: `等级达到${level}级开启`,
})

/** Only for members of a guild. */
export function forGuilds(id: string, level: number) {
  const { mapIntoRules, mapIntoRulesPars, text1, text2 } = fromLevel(id, level)
  return {
    id,
    mapIntoRules: [...mapIntoRules, 'checkFamilyLv'],
    mapIntoRulesPars: [...mapIntoRulesPars, 1],
    text1: `${text1}，并加入行会`,
    text2: `${text2}，需加入行会`,
  }
}

export default rows('MapPublicCfg', { points: { id: 'MapCfg' } }, [
  { id: 'm1011' },
  fromLevel('m3011', 12),
  fromLevel('m201', 10),
])
