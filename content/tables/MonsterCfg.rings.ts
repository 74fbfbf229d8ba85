import { souls } from '../cultivation/ringLands'
import { rows } from '../rows'
import { points } from './MonsterCfg'

export default rows('MonsterCfg', { points }, souls)
