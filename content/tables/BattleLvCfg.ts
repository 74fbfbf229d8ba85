import { leagueRows } from '../pvp/arenas'
import { rows } from '../rows'

export default rows('BattleLvCfg', leagueRows)
