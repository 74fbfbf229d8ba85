import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_area_safe', value: '<color=#64ea1a>进入安全区域</color>' },
  { id: 'e_area_fight', value: '离开安全区域，请小心行事' },
])
