import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_area_safe', value: '进入安全区域' },
  { id: 'e_area_fight', value: '离开安全区域，请小心行事' },
])
