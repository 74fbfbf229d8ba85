// Whether the player can defeat a boss alone, only in a team, or not yet.
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { GameUtils } from '../../core/GameUtils'
import type { Label } from '../../engine/page/Label'

/** The part of the needed attack with which a player can defeat a boss in a team of two or three. */
const ENOUGH_IN_TEAM = 0.5

interface Odds {
  /** The attack with which one player defeats it. */
  needed: number
  text: string
  color: string
}

/** The player's odds against a boss; `null` if no attack is advised for it. */
export function oddsAgainst(monsterId: string): Odds | null {
  const needed = DataManager.getData('MonsterCfg', monsterId)?.needAttack
  if (!needed) return null
  const part = GameUtils.getJobAttack() / needed
  if (part >= 1) return { needed, text: '可独战', color: COLOR_CONST.GREEN }
  if (part >= ENOUGH_IN_TEAM) return { needed, text: '宜组队', color: '#ffcf6a' }
  return { needed, text: '太强', color: COLOR_CONST.RED }
}

/** Shows the attack that a boss takes, in the colour of the player's odds. */
export function adviseOn(label: Label, monsterId: string): void {
  const odds = oddsAgainst(monsterId)
  label.text = odds ? `单人推荐攻击 ${odds.needed}` : ''
  if (odds) label.color = odds.color
}
