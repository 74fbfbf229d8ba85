import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_weapon_goods', code: 8801, value: '商城灵符页为你添了折价的千机铁，每日可购' },
])
