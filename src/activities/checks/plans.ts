// The investment plans (投资): the open ones, and whether a repayment can be claimed.
import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { ACTIVE_IDS, ACTIVE_STATUS } from '../../config/enums'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { ActiveManager } from '../state/ActiveManager'
import { caches } from './caches'

type Callback<A, M> = (arg: A | undefined, answer?: M, result?: number) => void
type PlanState = Message<'TouZiPanelResp'>

/** The `touziStatus` of a plan that the player has bought. */
export const BOUGHT = 1

// In the four requests, `arg` is passed on to the callback.

/** Asks for the state of an ordinary plan. */
export const sendGetHhyTzMsg = <A>(plan: string, then: Callback<A, PlanState>, arg?: A): void =>
  NetAPI.sendMsgCallBack(ProtoId.C_207, { id: plan }, then, arg)
/** Claims what a tier of an ordinary plan pays back. */
export const sendHhyTzMsgReward = <A>(
  plan: string,
  tier: string,
  then: Callback<A, unknown>,
  arg?: A,
): void => NetAPI.sendMsgCallBack(ProtoId.C_208, { plan, tier }, then, arg)
/** Asks for the state of a plan of gods and demons. */
export const sendGetSMTzMsg = <A>(plan: string, then: Callback<A, PlanState>, arg?: A): void =>
  NetAPI.sendMsgCallBack(ProtoId.C_264, { id: plan }, then, arg)
/** Claims what a tier of a plan of gods and demons pays back. */
export const sendSMTzMsgReward = <A>(plan: string, tier: string, then: Callback<A, unknown>, arg?: A): void =>
  NetAPI.sendMsgCallBack(ProtoId.C_265, { plan, tier }, then, arg)

/** Asks for the player's open plans of both kinds. */
export function askOpenPlans(): void {
  NetAPI.sendMsg(ProtoId.C_267)
  NetAPI.sendMsg(ProtoId.C_210)
}

/** Saves the state of a plan that the player has bought, and updates the red dot. */
const savePlanState =
  (plan: string, dot: RedPointId): Callback<undefined, PlanState> =>
  (_, state, result) => {
    if (result !== 0 || state?.touziStatus !== BOUGHT) return
    for (const { id: tier, status } of state.list)
      ActiveManager.instance.updateSubActiveStatus(plan, tier, status, { notifies: true })
    RedPointManager.getInstance().checkRedPointById(dot)
  }

/** Handles the list of open ordinary plans: shows or hides their button, and asks for their states. */
export function onPlans(plans: readonly string[] = []): void {
  ActiveManager.instance.hhytouziIsShow = plans.length ? plans : null
  if (plans.length) SysOpenManager.instance.triggerByActivity(ACTIVE_IDS.Activity_HHY_tzhd)
  else SysOpenManager.instance.closeByActivity(ACTIVE_IDS.Activity_HHY_tzhd)
  for (const plan of plans) sendGetHhyTzMsg(plan, savePlanState(plan, RedPointId.touzi))
}
/** Handles the list of open plans of gods and demons. Their button opens by a rule of its own. */
export function onVereDiPlans({ list = [] }: Partial<Message<'VereDiInvestPanelInfo'>> = {}): void {
  caches.smtouziIsShow = list.length ? list : null
  // if the list is empty, the window closes the button when the player presses it (`PlanHall`)
  if (list.length) SysOpenManager.instance.triggerByTouzi()
  for (const { id: plan } of list) sendGetSMTzMsg(plan, savePlanState(plan, RedPointId.shenmotouzi))
}

/**
 * Whether a tier of the given plans can be claimed. The table also has the tiers of the sky tower's fund, which has a
 * button of its own.
 */
const hasRepayment = (table: 'TouziIdCfg' | 'SMTouziIdCfg', plans: readonly string[] = []): boolean =>
  rows(table).some(
    ({ mainId, towId }) =>
      plans.includes(mainId) &&
      ActiveManager.instance.getSubActiveStatus(mainId, towId) === ACTIVE_STATUS.Active_CanGet,
  )
/** Whether a tier of an open ordinary plan can be claimed. */
export const checkTouZi = (): boolean =>
  hasRepayment('TouziIdCfg', ActiveManager.instance.hhytouziIsShow ?? [])
/** Whether a tier of an open plan of gods and demons can be claimed. */
export const checkSMTouZi = (): boolean =>
  hasRepayment(
    'SMTouziIdCfg',
    caches.smtouziIsShow?.map(({ id }) => id),
  )
