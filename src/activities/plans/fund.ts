// The fund of the sky tower (通天基金): six investment plans, which are bought one after the other.
import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { ACTIVE_IDS, ACTIVE_STATUS } from '../../config/enums'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { areUsedUp } from '../../hud/systems/offers'
import type { PlanRow, PlanTierRow } from '../checks/tables'
import { ActiveConfigManager } from '../state/ActiveConfigManager'
import { ActiveManager } from '../state/ActiveManager'
import { investments } from './planKinds'

const stages = ['kf_ttjj1', 'kf_ttjj2', 'kf_ttjj3', 'kf_ttjj4', 'kf_ttjj5', 'kf_ttjj6'] as const
const FIRST_STAGE = stages[0]
const LAST_STAGE = stages[5]

export const askFund = (): void => NetAPI.sendMsg(ProtoId.C_282)
export const stageRow = (stage: string): PlanRow | undefined => DataManager.getData('TouziAllCfg', stage)
export const tiersOf = (stage: string): PlanTierRow[] =>
  rows('TouziIdCfg').filter(({ mainId }) => mainId === stage)
export const tierStatus = ({ mainId, towId }: PlanTierRow): number =>
  ActiveManager.instance.getSubActiveStatus(mainId, towId)

const isClaimed = (tier: PlanTierRow): boolean => tierStatus(tier) === ACTIVE_STATUS.Active_HasGet
const isPaidBack = (stage: string): boolean => tiersOf(stage).every(isClaimed)

/** Whether the last stage hasn't paid everything back yet. */
export const hasStages = (): boolean => !areUsedUp(tiersOf(LAST_STAGE), isClaimed)

/** Asks for the state of a stage. */
function askStage(stage: string, then: () => void): void {
  investments.askState(stage, (_, state, result) => {
    if (result !== 0 || !state) return
    for (const { id, status } of state.list) ActiveManager.instance.updateSubActiveStatus(stage, id, status)
    then()
  })
}

/** Finds the stage that pays back now or can be bought next. */
export function findStage(bought: readonly string[], then: (stage: string) => void): void {
  const found = (stage: string) => askStage(stage, () => then(stage))
  const last = stages.findLast(stage => bought.includes(stage))
  if (!last) found(FIRST_STAGE)
  else if (bought.length >= ActiveConfigManager.getOpenSvrByHdId(ACTIVE_IDS.Activity_tttjj).length)
    found(LAST_STAGE)
  else
    askStage(last, () => {
      const next = stages[stages.indexOf(last) + 1]
      if (next && isPaidBack(last)) found(next)
      else then(last)
    })
}
