import { rows } from '../rows'

export const fromLevel = (id: string, level: number) => ({
  id,
  mapIntoRules: ['checkLv'],
  mapIntoRulesPars: [level],
  text1: `等级达到${level}级`,
  text2: `等级达到${level}级开启`,
})

export default rows('MapPublicCfg', { points: { id: 'MapCfg' } }, [
  { id: 'm1011' },
  fromLevel('m3011', 12),
  fromLevel('m201', 10),
])
