// The two kinds of investment plans: the ordinary ones, and those of gods and demons. Each has its own tables and
// requests.
import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { POP_CHECK_CONST } from '../../config/enums'
import { NetAPI } from '../../core/net/NetAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { caches } from '../checks/caches'
import {
  askOpenPlans,
  sendGetHhyTzMsg,
  sendGetSMTzMsg,
  sendHhyTzMsgReward,
  sendSMTzMsgReward,
} from '../checks/plans'
import { ActiveManager } from '../state/ActiveManager'

/**
 * A callback for the answer to a request of `checks/plans`. Such a request can pass an argument on to its callback. The
 * pages of the plans give none, so `arg` is always undefined.
 */
type Then<M> = (arg: undefined, answer?: M, result?: number) => void

/** A kind of plans, for the pages that both kinds share. */
export interface PlanKind {
  /** The table of the plans. */
  readonly plans: 'TouziAllCfg' | 'SMTouziAllCfg'
  /** The table of their repayments. */
  readonly tiers: 'TouziIdCfg' | 'SMTouziIdCfg'
  /** The key of the question before a purchase for charms or coins. */
  readonly check: POP_CHECK_CONST
  /** The red dot of their button. */
  readonly dot: RedPointId
  /** Asks for the state of a plan. */
  askState(plan: string, then: Then<Message<'TouZiPanelResp'>>): void
  /** Claims what a tier of a plan pays back. */
  claim(plan: string, tier: string, then: Then<unknown>): void
  /** Buys a plan. The request is sent directly, so that its callback has no such argument. */
  buy(plan: string, then: (answer: unknown, result: number) => void): void
  /** Asks for the list of open plans. */
  askOpenPlans(): void
  /** The ms for which a plan can still be bought. */
  leftTime(plan: string): number
}

/** The ordinary plans. */
export const investments: PlanKind = {
  plans: 'TouziAllCfg',
  tiers: 'TouziIdCfg',
  check: POP_CHECK_CONST.KAIFUHUODONG_TOUZIGIFT,
  dot: RedPointId.touzi,
  askState: sendGetHhyTzMsg,
  claim: sendHhyTzMsgReward,
  buy: (plan, then) => NetAPI.sendMsgCallBack(ProtoId.C_209, { id: plan }, then),
  askOpenPlans,
  leftTime: plan => ActiveManager.instance.getLeftTime(plan),
}

/** The plans of gods and demons (神魔投资). */
export const investmentsOfGods: PlanKind = {
  plans: 'SMTouziAllCfg',
  tiers: 'SMTouziIdCfg',
  check: POP_CHECK_CONST.KAIFUHUODONG_VEREDITOUZIGIFT,
  dot: RedPointId.shenmotouzi,
  askState: sendGetSMTzMsg,
  claim: sendSMTzMsgReward,
  buy: (plan, then) => NetAPI.sendMsgCallBack(ProtoId.C_266, { id: plan }, then),
  askOpenPlans: () => NetAPI.sendMsg(ProtoId.C_267),
  leftTime: plan =>
    Number(caches.smtouziIsShow?.findLast(({ id }) => id === plan)?.until ?? 0) -
    ServerTimeUtils.getSvrTime(),
}
