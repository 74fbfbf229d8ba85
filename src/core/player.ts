// Figures about the player that rules compare: money, attack, experience, limits.
import { ATT } from '../config/ATT'
import { JOB_ATTACK } from '../config/constants'
import { DataManager } from '../config/DataManager'
import { COST_MONEY_TYPE } from '../config/enums'
import { GameAPI } from './GameAPI'
import { limitOn } from './limits'
import { ServerTimeUtils } from './ServerTimeUtils'

/** How much the player has of a currency. */
export function ownerMoney(type: COST_MONEY_TYPE): number {
  const { me } = GameAPI
  switch (type) {
    case COST_MONEY_TYPE.GOLD_ALL:
      return me.allGold
    case COST_MONEY_TYPE.GOLD:
      return me.gold ?? 0
    case COST_MONEY_TYPE.MONEY_ALL:
      return me.allMoney
    case COST_MONEY_TYPE.MONEY:
      return me.money
    // both are honour: the server sends the same amount as an attribute (`rongyu`) and as a field of the record
    case COST_MONEY_TYPE.RONGYU:
      return me.rongyu
    case COST_MONEY_TYPE.RONGYUBI:
      return me.honour
    default:
      return 0
  }
}

/** The highest attack of the player's job. */
export function jobAttack(): number {
  const attack = JOB_ATTACK[GameAPI.me.job]
  return attack === undefined ? 0 : GameAPI.numberOf(attack)
}

/** All experience that the player has ever gained: that of the current level and of all levels below. */
export function allExperience(): number {
  const { level } = GameAPI.me
  let total = GameAPI.numberOf(ATT.attr_exp)
  for (const row of DataManager.getDatas('LevelCfg') ?? [])
    if (Number(row.lv) < level) total += Number(row.exp)
  return total
}

/** The level that a player with `total` experience has reached; 0 if that is more than all levels need. */
export function levelByExperience(total: number): number {
  let rest = total
  for (const row of DataManager.getDatas('LevelCfg') ?? []) {
    if (rest < Number(row.exp)) return Number(row.lv)
    rest -= Number(row.exp)
  }
  return 0
}

/** How often something may be bought today, from a limit in the form of the design tables. */
export const limitOfToday = (limit: string | number): number =>
  limitOn(limit, ServerTimeUtils.getOpenServerDay())

/**
 * Whether the player has the levels from which a boss is listed: [open-server day, level, yuanshen, ascension, veredi,
 * lingbao].
 */
export function meetsBossLevels(required: readonly (number | string)[] | null | undefined): boolean {
  const reached = [
    ServerTimeUtils.getOpenServerDay(),
    GameAPI.me.level,
    GameAPI.numberOf(ATT.net_yuanshen_lv),
    GameAPI.feishengLv,
    GameAPI.verediLv,
    GameAPI.lingBaoLv,
  ]
  return !required || reached.every((level, i) => level >= (Number(required[i]) || 0))
}
