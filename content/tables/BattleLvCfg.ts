// The steps of the league for duels and battles (巅峰战场).
import { leagueRows } from '../pvp/arenas'
import { rows } from '../rows'

export default rows('BattleLvCfg', leagueRows)
