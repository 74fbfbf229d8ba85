import { ATT } from '../../config/ATT'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { activeManager } from '../../needs/activeManager'
import type { Standing } from './openRules'

/** The `status` of hidden weapons that the player can still buy. */
const OFFERED = 0

/** The player's values for the rules by which systems open. */
export const standing: Standing = {
  get level() {
    return GameAPI.me.level
  },
  // the attribute is 0 unless systems are waiting for their turn
  get openedLevel() {
    return GameAPI.numberOf(ATT.openedLevel) || this.level
  },
  get day() {
    return ServerTimeUtils.getOpenServerDay()
  },
  get gm() {
    return GameAPI.me.gm
  },
  get feishengLv() {
    return GameAPI.feishengLv
  },
  get verediLv() {
    return GameAPI.verediLv
  },
  value: att => GameAPI.numberOf(att),
  hasFinished: task => GameAPI.me.finishTaskList.has(task),
  holds: task => GameAPI.me.tasks.has(task),
  isOfferedWeapons: () => GameAPI.me.timeLimitAnQiInfos.some(offer => offer.status === OFFERED),
  mayInvest: () => (activeManager.smtouziIsShow()?.length ?? 0) > 0,
}
