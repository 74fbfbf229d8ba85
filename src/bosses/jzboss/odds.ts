// Whether the player can beat a boss: alone, with others, or not yet.
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { GameUtils } from '../../core/GameUtils'
import type { Label } from '../../engine/page/Label'

/** The part of the attack needed alone with which two or three together are enough. */
const TOGETHER = 0.5

interface Odds {
  /** The attack that it takes alone. */
  needed: number
  text: string
  color: string
}

export function oddsAgainst(monsterId: string): Odds | null {
  const needed = DataManager.getData('MonsterCfg', monsterId)?.needAttack
  if (!needed) return null
  const part = GameUtils.getJobAttack() / needed
  if (part >= 1) return { needed, text: '可独战', color: COLOR_CONST.GREEN }
  if (part >= TOGETHER) return { needed, text: '宜组队', color: '#ffcf6a' }
  return { needed, text: '太强', color: COLOR_CONST.RED }
}

/** Writes what it takes, in the colour that tells how the fight would end now. */
export function adviseOn(label: Label, monsterId: string): void {
  const odds = oddsAgainst(monsterId)
  label.text = odds ? `单人推荐攻击 ${odds.needed}` : ''
  if (odds) label.color = odds.color
}
