// Rewards that cost coins or charms: their red dots are lit while the player can pay.
import { ACTIVE_IDS, ACTIVE_STATUS } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { MyLog } from '../../core/MyLog'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import { isNeedless } from '../../items/things/ours'
import { ActiveConfigManager } from '../state/ActiveConfigManager'
import { ActiveManager } from '../state/ActiveManager'
import { ANY_REWARD } from '../state/anyReward'
import type { SubActiveRow } from '../tables'
import { costsGameMoney } from './tables'

const { Active_CanGet, Active_HasGet, Active_NotGet } = ACTIVE_STATUS
const NO_LIMIT = 999_999
/** The hall with gift bags and wheels. */
const SALES_HALL = 'huodong02'

/** Whether a reward is shown to the player: from a day of the server on, if he has been reborn often enough. */
export function isShowConditionMet(
  { showCondition }: SubActiveRow,
  day = ServerTimeUtils.getOpenServerDay(),
): boolean {
  const [from = 0, lives = 0] = showCondition?.split(',').map(Number) ?? []
  return day >= from && GameAPI.me.zsLevel >= lives
}

/** Whether an activity has rewards that cost coins or charms. */
export const checkIsZhiGou = (activity: string): boolean =>
  ActiveConfigManager.getOpenSvrSubActive(activity).some(costsGameMoney)

/**
 * `Active_CanGet` if the player can pay for one of these rewards (or for the given one), otherwise `Active_NotGet`.
 * It is false while the client doesn't know the state of the rewards.
 */
export function checkIsRedActive(activity: string, reward?: string): ACTIVE_STATUS | false {
  const { allGold: charms, allMoney: coins } = GameAPI.me
  for (const row of ActiveConfigManager.getOpenSvrSubActive(activity)) {
    if ((reward && row.id !== reward) || !costsGameMoney(row)) continue
    const state = ActiveManager.instance.getSubActiveData(activity, row.id)
    if (state?.status === undefined) return false
    if (
      state.status === Active_HasGet ||
      !isShowConditionMet(row) ||
      isNeedless(row.awardMagicPars?.map(([id]) => id) ?? [])
    )
      continue
    const limit = state.totalCount || row.receiveCount || row.personCount || row.personDayCount || NO_LIMIT
    const price = Number(row.conditionMagicPars?.[0]?.[1] ?? 0)
    const money = row.conditionMagic === 'buyGold' ? charms : coins
    const isSoldOut = (state.count ?? 0) === limit
    if (!isSoldOut && money >= price) return Active_CanGet
  }
  return Active_NotGet
}

/** Whether the player can pay for such a reward in one of the hall's activities. */
export const checkAllZhiGouRed = (hall: string): boolean =>
  ActiveConfigManager.getOpenSvrByHdId(hall).some(
    ({ id, activeType }) =>
      activeType &&
      ActiveManager.instance.isNetActive.has(id) &&
      ActiveManager.instance.activeOpenByCfg(id) &&
      checkIsRedActive(id) === Active_CanGet,
  )

const updateDot = (mainId: string) =>
  RedPointManager.getInstance().checkRedPointById(RedPointId.huodong, { mainId })

/**
 * Requests the rewards of all activities that need a red dot before the player has opened their page. Each activity is
 * requested once a day.
 */
export function initAllKaiFuActiveRed(): void {
  const manager = ActiveManager.instance
  for (const hall of [ACTIVE_IDS.Activity_kfhd, SALES_HALL])
    for (const { id, activeType } of ActiveConfigManager.getOpenSvrByHdId(hall)) {
      if (!activeType || !manager.activeOpenByCfg(id)) continue
      if (manager.isNetActive.has(id)) updateDot(id)
      else
        manager.sendMsg(id, (_, reply, result) => {
          if (result !== 0 || !reply) {
            MyLog.log('开服活动获取失败:', id)
            return
          }
          manager.isNetActive.add(id)
          MyLog.log('开服活动:', id, reply)
          // the prizes of a wheel are in the list, too, but can't be claimed
          const isReward = (part: string) =>
            part === ANY_REWARD || ActiveConfigManager.getOpenSvrSubActive(id, part)
          manager.saveRewardStates(id, { list: reply.list.filter(({ id: part }) => isReward(part)) })
          updateDot(id)
        })
    }
}
