import { suits } from '../holyBeasts'
import { rows } from '../rows'

export default rows('ShengShouSuitCfg', { key: ['typelv'], points: { equips: 'EquipCfg' } }, suits)
