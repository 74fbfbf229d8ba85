import { GameAPI } from '../../core/GameAPI'
import { FAKE_ITEM } from '../../items/things/ItemConst'
import type { TaskRow } from '../tables'

export interface Reward {
  id: string
  count: number
}
type Pars = TaskRow['finishResultPars'][number]

/** One item for each job stands in the same cell. */
const ofJob = (sign: string) => (pars: Pars, job: number) =>
  [String(pars[0]).split(sign)[job], pars[1]] as const
const bound = ([count]: Pars) => [FAKE_ITEM.MONEY_BIND, count] as const

const kinds: Record<
  string,
  (pars: Pars, job: number) => readonly [id: string | number | undefined, count: unknown]
> = {
  e_AddItem: ([id, count]) => [id, count],
  e_AddGold: ([count]) => [FAKE_ITEM.GOLD, count],
  e_AddBindMoney: bound,
  e_Money: bound,
  e_AddVocationItem: ofJob('#'),
  e_AddItem_Vocation: ofJob('&'),
}

/** What a task gives that can be shown as items. */
export function getRewardItems(
  results: readonly string[] = [],
  pars: readonly Pars[] = [],
  job = GameAPI.me.job,
): Reward[] {
  return results.flatMap((kind, i) => {
    const [id, count] = (Object.hasOwn(kinds, kind) && kinds[kind]?.(pars[i] ?? [], job)) || []
    return id ? [{ id: String(id), count: Number(count) }] : []
  })
}
