// The two battle passes, that of a new server and that of a merged one. They differ in their tables, requests and words.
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

export interface PassBook {
  readonly id: string
  readonly levels: 'ZhanLingRewardCfg' | 'HeFuZhanLingRewardCfg'
  readonly tasks: 'ZhanLingTaskCfg' | 'HeFuZhanLingTaskCfg'
  readonly values: 'ZhanLingConstCfg' | 'HeFuZhanLingConstCfg'
  /** Rewards, tasks, exchange. */
  readonly pages: readonly [PANEL_ID, PANEL_ID, PANEL_ID]
  /** As the server has told it last. */
  state(): Message<'ZhanLingResponse'> | null
  tracksOf(level: { lv: number }): [free: ACTIVE_STATUS, paid: ACTIVE_STATUS]
  hasReward(): boolean
  /** A task of that type has its experience ready, or any. */
  hasTask(type?: number): boolean
  // each is answered by the new state
  readonly ask: ProtoId.C_222 | ProtoId.C_243
  readonly claim: ProtoId.C_224 | ProtoId.C_245
  readonly claimAll: ProtoId.C_225 | ProtoId.C_246
  readonly claimTask: ProtoId.C_241 | ProtoId.C_247
  readonly exchange: ProtoId.C_242 | ProtoId.C_248
  readonly words: { level: string; left: string; gift: string; hint: string; refusal: string }
}

const refusal = '战令满级后可兑换战令随机礼包'

export const superPass: PassBook = {
  id: ACTIVE_IDS.Activity_kfzl,
  levels: 'ZhanLingRewardCfg',
  tasks: 'ZhanLingTaskCfg',
  values: 'ZhanLingConstCfg',
  pages: [PANEL_ID.SuperZLRewardView, PANEL_ID.SuperZLTaskView, PANEL_ID.SuperZLExchangeView],
  state: () => caches.cjzlData,
  tracksOf: getZLRewardStatus,
  hasReward,
  hasTask: checkZhanLingTaskTab,
  ask: ProtoId.C_222,
  claim: ProtoId.C_224,
  claimAll: ProtoId.C_225,
  claimTask: ProtoId.C_241,
  exchange: ProtoId.C_242,
  words: {
    level: '当前通行证等级:',
    left: '剩余通行证经验:',
    gift: '通行证礼包',
    hint: '通行证满级后可兑换通行证礼包',
    refusal,
  },
}

export const mergedPass: PassBook = {
  id: ACTIVE_IDS.Activity_hfzl,
  levels: 'HeFuZhanLingRewardCfg',
  tasks: 'HeFuZhanLingTaskCfg',
  values: 'HeFuZhanLingConstCfg',
  pages: [PANEL_ID.HeFuZLRewardView, PANEL_ID.HeFuZLTaskView, PANEL_ID.HeFuZLExchangeView],
  state: () => caches.hfzlData,
  tracksOf: getHeFuZLRewardStatus,
  hasReward: hasHFReward,
  hasTask: checkHFZhanLingTaskTab,
  ask: ProtoId.C_243,
  claim: ProtoId.C_245,
  claimAll: ProtoId.C_246,
  claimTask: ProtoId.C_247,
  exchange: ProtoId.C_248,
  words: {
    level: '当前战令等级:',
    left: '剩余战令经验:',
    gift: '战令礼包',
    hint: '通行证满级后可兑换战令礼包',
    refusal,
  },
}

export const settingOf = ({ values }: PassBook, name: string): string =>
  String(DataManager.getData(values, name)?.value ?? '')
/** Both passes give the same for what is left over. */
export const exchangeItem = (): string => settingOf(superPass, 'gift_cost_item_id')

/** What lies beyond the last level, and how many gifts it is worth. */
export function overflow(book: PassBook): { left: number; cost: number; gifts: number } {
  const top = DataManager.getDatas(book.levels)?.at(-1)?.t_exp ?? Number.POSITIVE_INFINITY
  const left = Math.max(0, (book.state()?.exp ?? 0) - top)
  const cost = Number(settingOf(book, 'gift_cost_exp'))
  return { left, cost, gifts: cost > 0 ? Math.floor(left / cost) : 0 }
}
