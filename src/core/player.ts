// What the player owns and is, as numbers that rules compare.
import { ATT } from '../config/ATT'
import { JOB_ATTACK } from '../config/constants'
import { DataManager } from '../config/DataManager'
import { COST_MONEY_TYPE } from '../config/enums'
import { GameAPI } from './GameAPI'
import { limitOn } from './limits'
import { ServerTimeUtils } from './ServerTimeUtils'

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
    case COST_MONEY_TYPE.RONGYU:
      return me.rongyu
    case COST_MONEY_TYPE.RONGYUBI:
      return me.honour
    default:
      return 0
  }
}

/** The highest attack of the player's own job. */
export function jobAttack(): number {
  const attack = JOB_ATTACK[GameAPI.me.job]
  return attack === undefined ? 0 : GameAPI.numberOf(attack)
}

/** The experience of the current level and of all below it. */
export function allExperience(): number {
  const { level } = GameAPI.me
  let sum = GameAPI.numberOf(ATT.attr_exp)
  for (const row of DataManager.getDatas('LevelCfg') ?? []) if (Number(row.lv) < level) sum += Number(row.exp)
  return sum
}

/** The level that somebody with `total` experience has reached; 0 past the last one. */
export function levelByExperience(total: number): number {
  let rest = total
  for (const row of DataManager.getDatas('LevelCfg') ?? []) {
    if (rest < Number(row.exp)) return Number(row.lv)
    rest -= Number(row.exp)
  }
  return 0
}

/** How often something may be bought today, as the design tables write it. */
export const limitOfToday = (limit: string | number): number =>
  limitOn(limit, ServerTimeUtils.getOpenServerDay())

/** Bosses are listed from certain levels on: [open-server day, level, yuanshen, ascension, veredi, lingbao]. */
export function meetsBossLevels(wanted: readonly (number | string)[] | null | undefined): boolean {
  const reached = [
    ServerTimeUtils.getOpenServerDay(),
    GameAPI.me.level,
    GameAPI.numberOf(ATT.net_yuanshen_lv),
    GameAPI.feishengLv,
    GameAPI.verediLv,
    GameAPI.lingBaoLv,
  ]
  return !wanted || reached.every((level, i) => level >= (Number(wanted[i]) || 0))
}
