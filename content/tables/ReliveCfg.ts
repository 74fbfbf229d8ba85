import { rows } from '../rows'

const town = { rules: [2], rulePars: [['0', '10000']], delayTime: 0 }

export default rows('ReliveCfg', { references: { id: 'MapCfg' } }, [
  { id: 'm1011', ...town },
  { id: 'm3011', rules: [0, 1], rulePars: [['3000'], ['3000', '15000']], delayTime: 0 },
  { id: 'm201', ...town },
])
