import { souls } from '../cultivation/ringLands'
import { rows } from '../rows'
import { references } from './MonsterCfg'

export default rows('MonsterCfg', { references }, souls)
