import { ladderRows } from '../arenas'
import { rows } from '../rows'

export default rows('BattleLvCfg', ladderRows)
