// The gifts for the total of a player's recharges (超值豪礼), and the plan of the swords (霸服计划): four swords that are
// sold one after the other.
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

/** The cents that the player has recharged in all. In some editions red packets count, too. */
export const totalPaidCents = (): number =>
  GameAPI.numberOf(ATT.attr_totalRechargeGold) +
  (PfManger.isBellwyn ? GameAPI.numberOf(ATT.redPacketGold) : 0)
/** The number of the next gift that the player can claim, from 1: they are claimed one after the other. */
export const nextGift = (): number => GameAPI.me.chaozhiGiftIndex + 1

/** Whether the next gift can be claimed. */
export function checkChaoZhiHaoLiRed(): boolean {
  const row = DataManager.getData('ChaoZhiCfg', nextGift())
  return row !== undefined && totalPaidCents() >= row.needRmb
}
/** Whether the player hasn't claimed all gifts. */
export const hasGifts = (): boolean => !areUsedUp(rows('ChaoZhiCfg'), ({ gear }) => gear < nextGift())

// ---- the plan of the swords ----

const SYSTEM = 'so_bafujihua'
/**
 * The swords. Each has an activity of its own (`activePId`) with two sales: for real money (`activeId`) and for charms
 * (`activeId2`). After a purchase both are sold out.
 */
const swords = ['kf_bfjh2', 'kf_bfjh3', 'kf_bfjh4', 'kf_bfjh5'].map(activePId => ({
  activePId,
  activeId: `${activePId}_1`,
  activeId2: `${activePId}_2`,
}))
const statusOf = (activity: string, sale: string) => ActiveManager.instance.getSubActiveStatus(activity, sale)

/** Requests which swords the player has bought. */
export function askSwords(): void {
  // a request for an activity that isn't open yet would show an error
  if (!SysOpenManager.instance.isOpenById(SYSTEM, { ignoresActivity: true })) return
  for (const { activePId: id } of swords) {
    if (!ActiveManager.instance.activeOpenByCfg(id)) continue
    NetAPI.sendMsgCallBack(ProtoId.C_201, { id }, reply => {
      if (reply) ActiveManager.instance.saveRewardStates(id, reply)
    })
  }
}

/** Whether there is a sword left to buy or a gift left to claim. One window has both. */
export const hasSwordsOrGifts = (): boolean =>
  hasGifts() || swords.some(({ activePId, activeId }) => statusOf(activePId, activeId) !== Active_HasGet)

/** The index of the first sword that the player hasn't bought; -1 if there is none. */
export const getBaFuCurBuyIndex = (list: typeof swords): number =>
  list.findIndex(({ activePId, activeId, activeId2 }) =>
    [activeId, activeId2].every(sale => statusOf(activePId, sale) === Active_NotGet),
  )

/** Whether the player can pay the next sword with charms. Only some editions have this dot, after a first recharge. */
export function checkBaFuZhuLiRed(): boolean {
  const sword = swords[getBaFuCurBuyIndex(swords)]
  const hasRecharged = GameAPI.numberOf(ATT.attr_ZRMB) > 0
  if (!PfManger.isDrovan || !hasRecharged || !sword) return false
  const sale = ActiveConfigManager.getOpenSvrSubActive(sword.activePId, sword.activeId2)
  const price = sale?.conditionMagicPars?.[0]?.[1]
  return price !== undefined && GameAPI.me.allGold >= Number(price)
}
