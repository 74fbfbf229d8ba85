// The fund of the sky tower: six plans that are bought one after the other.
import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { ACTIVE_IDS, ACTIVE_STATUS } from '../../config/enums'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { areGone } from '../../hud/systems/offers'
import type { PlanRow, PlanTierRow } from '../checks/tables'
import { ActiveConfigManager } from '../state/ActiveConfigManager'
import { ActiveManager } from '../state/ActiveManager'
import { investments } from './books'

const stages = ['kf_ttjj1', 'kf_ttjj2', 'kf_ttjj3', 'kf_ttjj4', 'kf_ttjj5', 'kf_ttjj6'] as const
const [FIRST, LAST] = [stages[0], stages[5]]

export const askFund = (): void => NetAPI.sendMsg(ProtoId.C_282)
export const stageRow = (stage: string): PlanRow | undefined => DataManager.getData('TouziAllCfg', stage)
export const tiersOf = (stage: string): PlanTierRow[] =>
  rows('TouziIdCfg').filter(({ mainId }) => mainId === stage)
export const tierStatus = ({ mainId, towId }: PlanTierRow): number =>
  ActiveManager.instance.getSubActiveStatus(mainId, towId)

const isClaimed = (tier: PlanTierRow): boolean => tierStatus(tier) === ACTIVE_STATUS.Active_HasGet
const isPaidBack = (stage: string): boolean => tiersOf(stage).every(isClaimed)

/** The last stage may still be bought, or has something to pay back. */
export const hasStages = (): boolean => !areGone(tiersOf(LAST), isClaimed)

/** Asks how a stage stands. */
function askStage(stage: string, then: () => void): void {
  investments.ask(stage, (_, state, result) => {
    if (result !== 0 || !state) return
    for (const { id, status } of state.list) ActiveManager.instance.updateSubActiveStatus(stage, id, status)
    then()
  })
}

/** The stage that pays back now, or that can be bought. */
export function findStage(bought: readonly string[], then: (stage: string) => void): void {
  const show = (stage: string) => askStage(stage, () => then(stage))
  const last = stages.findLast(stage => bought.includes(stage))
  if (!last) show(FIRST)
  else if (bought.length >= ActiveConfigManager.getOpenSvrByHdId(ACTIVE_IDS.Activity_tttjj).length) show(LAST)
  else
    askStage(last, () => {
      const next = stages[stages.indexOf(last) + 1]
      if (next && isPaidBack(last)) show(next)
      else then(last)
    })
}
