import { GameAPI } from '../../core/GameAPI'
import { FAKE_ITEM } from '../../items/things/ItemConst'
import type { TaskRow } from '../tables'

/** A reward that is shown as an item. */
export interface Reward {
  id: string
  count: number
}
type Pars = TaskRow['finishResultPars'][number]

/** Reads the player's item from a cell that lists one item per job, separated by `sign`. */
const itemOfJob = (sign: string) => (pars: Pars, job: number) =>
  [String(pars[0]).split(sign)[job], pars[1]] as const
const boundMoney = ([count]: Pars) => [FAKE_ITEM.MONEY_BIND, count] as const

/** The item and count of a reward, by its kind in `finishResult`. */
const rewardKinds: Record<
  string,
  (pars: Pars, job: number) => readonly [id: string | number | undefined, count: unknown]
> = {
  e_AddItem: ([id, count]) => [id, count],
  e_AddGold: ([count]) => [FAKE_ITEM.GOLD, count],
  e_AddBindMoney: boundMoney,
  e_Money: boundMoney,
  e_AddVocationItem: itemOfJob('#'),
  e_AddItem_Vocation: itemOfJob('&'),
}

/** The experience that a task gives; `undefined` if it gives none. */
export function getExpReward({
  finishResult = [],
  finishResultPars = [],
}: Partial<TaskRow>): number | undefined {
  const pars = finishResultPars[finishResult.indexOf('e_AddExp')]
  return pars && Number(pars[0])
}

/** The rewards of a task that can be shown as items. Experience, for example, is left out. */
export function getRewardItems(
  results: readonly string[] = [],
  pars: readonly Pars[] = [],
  job = GameAPI.me.job,
): Reward[] {
  return results.flatMap((kind, i) => {
    const [id, count] = (Object.hasOwn(rewardKinds, kind) && rewardKinds[kind]?.(pars[i] ?? [], job)) || []
    return id ? [{ id: String(id), count: Number(count) }] : []
  })
}
