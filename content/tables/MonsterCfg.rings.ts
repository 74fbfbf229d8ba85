import { souls } from '../ringLands'
import { rows } from '../rows'
import { points } from './MonsterCfg'

export default rows('MonsterCfg', { points }, souls)
