// The souls in the lands of the soul rings (魂境).
import { souls } from '../cultivation/ringLands'
import { rows } from '../rows'
import { references } from './MonsterCfg'

export default rows('MonsterCfg', { references }, souls)
