import { rows } from '../rows'

const fromLevel = (id: string, level: number) => ({
  id,
  mapIntoRules: ['checkLv'],
  mapIntoRulesPars: [level],
  text1: `等级达到${level}级`,
  text2: `等级达到${level}级开启`,
})

export default rows('MapPublicCfg', { points: { id: 'MapCfg' } }, [
  { id: 'm1011' },
  {
    ...fromLevel('m1021', 1),
    aiconditionMagicList: ['checkLv'],
    aiconditionMagicPars: [1],
    aitxt: '1级可挂机',
  },
  fromLevel('m3011', 5),
  fromLevel('m201', 10),
])
