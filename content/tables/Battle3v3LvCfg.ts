// The steps of the league for three against three (问鼎天下).
import { leagueRows } from '../pvp/arenas'
import { rows } from '../rows'

export default rows('Battle3v3LvCfg', leagueRows)
