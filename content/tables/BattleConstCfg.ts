// The parameters of duels and battles in the arenas (巅峰战场).
import {
  auditionPrize,
  BATTLE_SECONDS,
  DUEL_SECONDS,
  GATE_MS,
  PASSED,
  PRIZED_FIGHTS,
  SEASON_DAYS,
} from '../pvp/arenas'
import { params } from '../rows'

export default params('BattleConstCfg', {
  /** How many fights a day bring prizes. */
  matchCount: PRIZED_FIGHTS,
  /** Seconds of a duel and of a battle, including the countdown before it. */
  game_time_1: DUEL_SECONDS + GATE_MS / 1_000,
  game_time_10: BATTLE_SECONDS + GATE_MS / 1_000,
  /** Seconds until the player can close the result of a fight. */
  zhuShenPkShowTime: 3,
  zhuWangPkShowTime: 3,
  /** Days of a season. The first one begins with the opening of the server. */
  seasonDays: SEASON_DAYS,
  auditions_match_reward: auditionPrize.map(thing => thing.join(',')).join(';'),
  /** How many opponents a player must defeat in the audition (海选) to reach the final of fifty. */
  auditions_kills: PASSED,
  /** The title, the clothes and the weapon that the best players of a season get. */
  titleId: '1013',
  fashionId: '103',
  weaponId: '202',
})
