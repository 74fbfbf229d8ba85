import { leagueRows } from '../arenas'
import { rows } from '../rows'

export default rows('BattleLvCfg', leagueRows)
