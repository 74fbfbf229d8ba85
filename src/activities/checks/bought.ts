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
import { isForCoins } from './tables'

const { Active_CanGet, Active_HasGet, Active_NotGet } = ACTIVE_STATUS
const NO_LIMIT = 999_999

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
  ActiveConfigManager.getOpenSvrSubActive(activity).some(isForCoins)

/** Whether the player can pay one of these rewards, or the given one. Returns false while their state isn't known. */
export function checkIsRedActive(activity: string, reward?: string): ACTIVE_STATUS | false {
  const { allGold, allMoney } = GameAPI.me
  for (const row of ActiveConfigManager.getOpenSvrSubActive(activity)) {
    if ((reward && row.id !== reward) || !isForCoins(row)) continue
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
    const purse = row.conditionMagic === 'buyGold' ? allGold : allMoney
    if (limit !== (state.count ?? 0) && purse >= price) return Active_CanGet
  }
  return Active_NotGet
}

export const checkAllZhiGouRed = (group: string): boolean =>
  ActiveConfigManager.getOpenSvrByHdId(group).some(
    ({ id, activeType }) =>
      activeType &&
      ActiveManager.instance.isNetActive.has(id) &&
      ActiveManager.instance.activeOpenByCfg(id) &&
      checkIsRedActive(id) === Active_CanGet,
  )

const updateDot = (mainId: string) =>
  RedPointManager.getInstance().checkRedPointById(RedPointId.huodong, { mainId })

/** Asks for the rewards of all activities whose red dot is lit before their page was opened; each once a day. */
export function initAllKaiFuActiveRed(): void {
  const manager = ActiveManager.instance
  for (const group of [ACTIVE_IDS.Activity_kfhd, 'huodong02'])
    for (const { id, activeType } of ActiveConfigManager.getOpenSvrByHdId(group)) {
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
