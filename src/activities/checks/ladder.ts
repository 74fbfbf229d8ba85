// The gifts for the total of a player's recharges (超值豪礼), and the plan of the four swords (霸服计划).
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { ACTIVE_STATUS } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { areUsedUp } from '../../hud/systems/offers'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { PfManger } from '../../platform/channel/PfManger'
import { ActiveConfigManager } from '../state/ActiveConfigManager'
import { ActiveManager } from '../state/ActiveManager'

const { Active_NotGet, Active_HasGet } = ACTIVE_STATUS

const value = (att: ATT): number => GameAPI.numberOf(att)
/** The cents that the player has recharged in all. In some editions red packets count, too. */
export const totalPaidCents = (): number =>
  value(ATT.attr_totalRechargeGold) + (PfManger.isBellwyn ? value(ATT.redPacketGold) : 0)
const nextStep = (): number => GameAPI.me.chaozhiGiftIndex + 1

export function checkChaoZhiHaoLiRed(): boolean {
  const row = DataManager.getData('ChaoZhiCfg', nextStep())
  return row !== undefined && totalPaidCents() >= row.needRmb
}
/** Whether the player hasn't claimed all gifts. */
export const hasGifts = (): boolean => !areUsedUp(rows('ChaoZhiCfg'), ({ gear }) => gear < nextStep())

// ---- the plan of the swords ----

const SYSTEM = 'so_bafujihua'
/** The swords, each with the id of its sale for real money (`activeId`) and for charms (`activeId2`). */
const steps = ['kf_bfjh2', 'kf_bfjh3', 'kf_bfjh4', 'kf_bfjh5'].map(activePId => ({
  activePId,
  activeId: `${activePId}_1`,
  activeId2: `${activePId}_2`,
}))
const statusOf = (activity: string, part: string) => ActiveManager.instance.getSubActiveStatus(activity, part)

export function askSteps(): void {
  // a request for an activity that isn't open yet would show an error
  if (!SysOpenManager.instance.isOpenById(SYSTEM, { ignoresActivity: true })) return
  for (const { activePId: id } of steps) {
    if (!ActiveManager.instance.activeOpenByCfg(id)) continue
    NetAPI.sendMsgCallBack(ProtoId.C_201, { id }, reply => {
      if (reply) ActiveManager.instance.saveRewardStates(id, reply)
    })
  }
}

/** Whether there is a sword left to buy or a gift left to claim. */
export const hasSteps = (): boolean =>
  hasGifts() || steps.some(({ activePId, activeId }) => statusOf(activePId, activeId) !== Active_HasGet)

/** The index of the first sword that the player hasn't bought; -1 if there is none. */
export const getBaFuCurBuyIndex = (list: typeof steps): number =>
  list.findIndex(({ activePId, activeId, activeId2 }) =>
    [activeId, activeId2].every(part => statusOf(activePId, part) === Active_NotGet),
  )

/** Whether the player can pay the next sword with charms. */
export function checkBaFuZhuLiRed(): boolean {
  const step = steps[getBaFuCurBuyIndex(steps)]
  if (!PfManger.isDrovan || !value(ATT.attr_ZRMB) || !step) return false
  const price = ActiveConfigManager.getOpenSvrSubActive(step.activePId, step.activeId2)
    ?.conditionMagicPars?.[0]?.[1]
  return price !== undefined && GameAPI.me.allGold >= Number(price)
}
