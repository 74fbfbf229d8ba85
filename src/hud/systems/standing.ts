import { ATT } from '../../config/ATT'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { activeManager } from '../../needs/activeManager'
import type { Standing } from './openRules'

/** The player as the rules of features see it. */
export const standing: Standing = {
  get level() {
    return GameAPI.selfData?.level ?? 0
  },
  get openedLevel() {
    return GameAPI.numberOf(ATT.openedLevel) || this.level
  },
  get day() {
    return ServerTimeUtils.getOpenServerDay()
  },
  get gm() {
    return GameAPI.selfData?.gm ?? 0
  },
  get feishengLv() {
    return GameAPI.feishengLv
  },
  get verediLv() {
    return GameAPI.verediLv
  },
  value: att => GameAPI.numberOf(att),
  hasFinished: task => GameAPI.selfData?.finishTaskList.has(task) ?? false,
  holds: task => GameAPI.selfData?.tasks.has(task) ?? false,
  isOfferedWeapons: () => GameAPI.selfData?.timeLimitAnQiInfos.some(offer => offer.status === 0) ?? false,
  mayInvest: () => (activeManager.smtouziIsShow()?.length ?? 0) > 0,
}
