// The fund of the sky tower (通天基金): six investment plans, which are bought one after the other.
import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { ACTIVE_STATUS } from '../../config/enums'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { areUsedUp } from '../../hud/systems/offers'
import type { PlanRow, PlanTierRow } from '../checks/tables'
import { ActiveManager } from '../state/ActiveManager'
import { investments } from './planKinds'

/** The ids of the plans, in the order in which they are sold. */
const stages = ['kf_ttjj1', 'kf_ttjj2', 'kf_ttjj3', 'kf_ttjj4', 'kf_ttjj5', 'kf_ttjj6'] as const
const FIRST_STAGE = stages[0]
const LAST_STAGE = stages[5]

/** Requests which stages the player has bought. */
export const askFund = (): void => NetAPI.sendMsg(ProtoId.C_282)
/** The row of a stage, with its price. */
export const stageRow = (stage: string): PlanRow | undefined => DataManager.getData('TouziAllCfg', stage)
/** The repayments of a stage. */
export const tiersOf = (stage: string): PlanTierRow[] =>
  rows('TouziIdCfg').filter(({ mainId }) => mainId === stage)
/** The `ACTIVE_STATUS` of a repayment. */
export const tierStatus = ({ mainId, towId }: PlanTierRow): number =>
  ActiveManager.instance.getSubActiveStatus(mainId, towId)

const isClaimed = (tier: PlanTierRow): boolean => tierStatus(tier) === ACTIVE_STATUS.Active_HasGet
const isPaidBack = (stage: string): boolean => tiersOf(stage).every(isClaimed)

/** Whether the last stage hasn't paid everything back yet. */
export const hasStages = (): boolean => !areUsedUp(tiersOf(LAST_STAGE), isClaimed)

/** Requests the state of a stage, and calls `then` once it is saved. */
function askStage(stage: string, then: () => void): void {
  investments.askState(stage, (_, state, result) => {
    if (result !== 0 || !state) return
    for (const { id, status } of state.list) ActiveManager.instance.updateSubActiveStatus(stage, id, status)
    then()
  })
}

/** Finds the stage that pays back now or can be bought next, and calls `then` with it once its state is known. */
export function findStage(bought: readonly string[], then: (stage: string) => void): void {
  const showStage = (stage: string) => askStage(stage, () => then(stage))
  const lastBought = stages.findLast(stage => bought.includes(stage))
  if (!lastBought) {
    showStage(FIRST_STAGE)
    return
  }
  askStage(lastBought, () => {
    // there is none after the last stage
    const next = stages[stages.indexOf(lastBought) + 1]
    if (next && isPaidBack(lastBought)) showStage(next)
    else then(lastBought)
  })
}
