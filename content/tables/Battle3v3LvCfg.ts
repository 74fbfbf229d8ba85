import { leagueRows } from '../arenas'
import { rows } from '../rows'

export default rows('Battle3v3LvCfg', leagueRows)
