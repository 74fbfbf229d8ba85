// The rewards for the first recharge (首充).
import { ACTIVE_IDS, ACTIVE_STATUS } from '../../config/enums'
import { UserConst } from '../../config/UserConst'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { areUsedUp } from '../../hud/systems/offers'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { ActiveConfigManager } from '../state/ActiveConfigManager'
import { ActiveManager } from '../state/ActiveManager'

const SYSTEM = 'so_firstrecharge_new'
const { Activity_SC } = ACTIVE_IDS
const { Active_CanGet, Active_HasGet } = ACTIVE_STATUS

const rewardStatuses = (): number[] =>
  ActiveConfigManager.getOpenSvrSubActive(Activity_SC).map(({ id }) =>
    ActiveManager.instance.getSubActiveStatus(Activity_SC, id),
  )

/** Whether the player hasn't claimed all rewards for the first recharge. */
export const hasFirstRewards = (): boolean => !areUsedUp(rewardStatuses(), status => status === Active_HasGet)
/** Whether the offer for the first recharge is open. */
export const checkHaveFirstRecharge_new = (): boolean => SysOpenManager.instance.isOpenById(SYSTEM)
/** Whether a reward can be claimed. */
export const checkShouChongRed = (): boolean => rewardStatuses().includes(Active_CanGet)

/**
 * Asks for the state of the rewards, and continues the countdown of the offer from before the login. The offer ends
 * when the last reward is claimed.
 */
export function askFirstPayment(): void {
  if (!checkHaveFirstRecharge_new()) return
  ActiveManager.instance.sendMsg(Activity_SC, (_, reply, result) => {
    if (result !== 0 || !reply) return
    ActiveManager.instance.saveRewardStates(Activity_SC, reply)
    // with these states the offer may turn out to be used up
    if (!checkHaveFirstRecharge_new()) return
    const end = Number(UserConfigManager.getConfigVal<unknown>(UserConst.firstRechargeBubbleTime, 0))
    if (!end) return
    const left = end - ServerTimeUtils.getSvrTime()
    if (left > 0) EventUtils.instance.emit(EventType.EVENT_FIRSTRECHARGE_TIME, left)
    else UserConfigManager.setConfig(UserConst.firstRechargeBubbleTime, '')
    EventUtils.instance.emit(EventType.FIRSTRECHARGER_TIME_CHANGE)
  })
}
