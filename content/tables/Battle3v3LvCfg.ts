import { leagueRows } from '../pvp/arenas'
import { rows } from '../rows'

export default rows('Battle3v3LvCfg', leagueRows)
