// The ladder of gifts for all that was paid, and the plan of four steps that ends with it.
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { ACTIVE_STATUS } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { areGone } from '../../hud/systems/offers'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { PfManger } from '../../platform/channel/PfManger'
import { ActiveConfigManager } from '../state/ActiveConfigManager'
import { ActiveManager } from '../state/ActiveManager'

const { Active_NotGet, Active_HasGet } = ACTIVE_STATUS

const value = (att: ATT): number => GameAPI.numberOf(att)
/** On some editions red packets count as paid. */
export const paidInAll = (): number =>
  value(ATT.attr_totalRechargeGold) + (PfManger.isBellwyn ? value(ATT.redPacketGold) : 0)
const nextStep = (): number => GameAPI.me.chaozhiGiftIndex + 1

export function checkChaoZhiHaoLiRed(): boolean {
  const row = DataManager.getData('ChaoZhiCfg', nextStep())
  return row !== undefined && paidInAll() >= row.needRmb
}
/** Some of its gifts are still to be had. */
export const hasGifts = (): boolean => !areGone(rows('ChaoZhiCfg'), ({ gear }) => gear < nextStep())

// ---- the plan ----

const SYSTEM = 'so_bafujihua'
/** Its steps, each with a part that is paid for and one that is bought with coins of the game. */
const steps = ['kf_bfjh2', 'kf_bfjh3', 'kf_bfjh4', 'kf_bfjh5'].map(activePId => ({
  activePId,
  activeId: `${activePId}_1`,
  activeId2: `${activePId}_2`,
}))
const stateOf = (activity: string, part: string) => ActiveManager.instance.getSubActiveStatus(activity, part)

export function askSteps(): void {
  // a newcomer would be told in red that it isn't open yet
  if (!SysOpenManager.instance.isOpenById(SYSTEM, { ignoresActivity: true })) return
  for (const { activePId: id } of steps) {
    if (!ActiveManager.instance.activeOpenByCfg(id)) continue
    NetAPI.sendMsgCallBack(ProtoId.C_201, { id }, reply => {
      if (reply) ActiveManager.instance.noteRewards(id, reply)
    })
  }
}

/** A step is still to be bought, or a gift of the ladder to be had. */
export const hasSteps = (): boolean =>
  hasGifts() || steps.some(({ activePId, activeId }) => stateOf(activePId, activeId) !== Active_HasGet)

/** The first step of which nothing was bought yet; -1 when there is none. */
export const getBaFuCurBuyIndex = (list: typeof steps): number =>
  list.findIndex(({ activePId, activeId, activeId2 }) =>
    [activeId, activeId2].every(part => stateOf(activePId, part) === Active_NotGet),
  )

/** The player can pay the next step. */
export function checkBaFuZhuLiRed(): boolean {
  const step = steps[getBaFuCurBuyIndex(steps)]
  if (!PfManger.isDrovan || !value(ATT.attr_ZRMB) || !step) return false
  const price = ActiveConfigManager.getOpenSvrSubActive(step.activePId, step.activeId2)
    ?.conditionMagicPars?.[0]?.[1]
  return price !== undefined && GameAPI.me.allGold >= Number(price)
}
