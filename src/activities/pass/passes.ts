// The two battle passes (战令): the one of a new server, and the one after a merge. They differ in their tables,
// requests and texts.
import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { ACTIVE_IDS, type ACTIVE_STATUS } from '../../config/enums'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { caches } from '../checks/caches'
import {
  checkHFZhanLingTaskTab,
  checkZhanLingTaskTab,
  getHeFuZLRewardStatus,
  getZLRewardStatus,
  hasHFReward,
  hasReward,
} from '../checks/passes'

/** A battle pass, for the windows that both passes share. */
export interface BattlePass {
  /** The id of the activity. */
  readonly id: string
  // its tables
  readonly levels: 'ZhanLingRewardCfg' | 'HeFuZhanLingRewardCfg'
  readonly tasks: 'ZhanLingTaskCfg' | 'HeFuZhanLingTaskCfg'
  readonly constants: 'ZhanLingConstCfg' | 'HeFuZhanLingConstCfg'
  /** The pages for rewards, tasks and exchange. */
  readonly pages: readonly [PANEL_ID, PANEL_ID, PANEL_ID]
  /** The player's state from the server's last message; null without the pass. */
  state(): Message<'ZhanLingResponse'> | null
  /** The status of both rewards of a level. */
  tracksOf(level: { lv: number }): [free: ACTIVE_STATUS, paid: ACTIVE_STATUS]
  /** Whether a reward of a level can be claimed. */
  hasReward(): boolean
  /** Whether the experience of a finished task can be claimed: of any task, or of one on page `type` (from 1). */
  hasTask(type?: number): boolean
  // the requests, which the server answers with the new state
  readonly askState: ProtoId.C_222 | ProtoId.C_243
  readonly claim: ProtoId.C_224 | ProtoId.C_245
  readonly claimAll: ProtoId.C_225 | ProtoId.C_246
  readonly claimTask: ProtoId.C_241 | ProtoId.C_247
  readonly exchange: ProtoId.C_242 | ProtoId.C_248
  /** The texts on the page for exchange. */
  readonly texts: { level: string; left: string; gift: string; hint: string; refusal: string }
}

const refusal = '战令满级后可兑换战令随机礼包'

/** The pass of a new server. */
export const openingPass: BattlePass = {
  id: ACTIVE_IDS.Activity_kfzl,
  levels: 'ZhanLingRewardCfg',
  tasks: 'ZhanLingTaskCfg',
  constants: 'ZhanLingConstCfg',
  pages: [PANEL_ID.SuperZLRewardView, PANEL_ID.SuperZLTaskView, PANEL_ID.SuperZLExchangeView],
  state: () => caches.cjzlData,
  tracksOf: getZLRewardStatus,
  hasReward,
  hasTask: checkZhanLingTaskTab,
  askState: ProtoId.C_222,
  claim: ProtoId.C_224,
  claimAll: ProtoId.C_225,
  claimTask: ProtoId.C_241,
  exchange: ProtoId.C_242,
  texts: {
    level: '当前通行证等级:',
    left: '剩余通行证经验:',
    gift: '通行证礼包',
    hint: '通行证满级后可兑换通行证礼包',
    refusal,
  },
}

/** The pass after a merge. */
export const passAfterMerge: BattlePass = {
  id: ACTIVE_IDS.Activity_hfzl,
  levels: 'HeFuZhanLingRewardCfg',
  tasks: 'HeFuZhanLingTaskCfg',
  constants: 'HeFuZhanLingConstCfg',
  pages: [PANEL_ID.HeFuZLRewardView, PANEL_ID.HeFuZLTaskView, PANEL_ID.HeFuZLExchangeView],
  state: () => caches.hfzlData,
  tracksOf: getHeFuZLRewardStatus,
  hasReward: hasHFReward,
  hasTask: checkHFZhanLingTaskTab,
  askState: ProtoId.C_243,
  claim: ProtoId.C_245,
  claimAll: ProtoId.C_246,
  claimTask: ProtoId.C_247,
  exchange: ProtoId.C_248,
  texts: {
    level: '当前战令等级:',
    left: '剩余战令经验:',
    gift: '战令礼包',
    hint: '通行证满级后可兑换战令礼包',
    refusal,
  },
}

/** A value of the pass's table of constants. */
export const constantOf = ({ constants }: BattlePass, name: string): string =>
  String(DataManager.getData(constants, name)?.value ?? '')
/** The item that both passes give for surplus experience. */
export const exchangeItem = (): string => constantOf(openingPass, 'gift_cost_item_id')

interface SurplusExp {
  /** The experience that is left. */
  left: number
  /** The experience that a chest costs. */
  cost: number
  /** The number of chests that the player can get. */
  gifts: number
}
/** The player's experience beyond the last level, for which he can get chests. */
export function surplusExp(pass: BattlePass): SurplusExp {
  const lastLevelExp = DataManager.getDatas(pass.levels)?.at(-1)?.t_exp ?? Number.POSITIVE_INFINITY
  const left = Math.max(0, (pass.state()?.exp ?? 0) - lastLevelExp)
  const cost = Number(constantOf(pass, 'gift_cost_exp'))
  return { left, cost, gifts: cost > 0 ? Math.floor(left / cost) : 0 }
}
