import { ofMerged } from '../activities/plans/passes'
import { rows } from '../rows'

const one = { to: 'ItemCfg', ids: ([id]: readonly [string, number]) => [id] } as const

export default rows(
  'HeFuZhanLingRewardCfg',
  { key: ['lv'], references: { itemCommon: one, itemHigh: one } },
  ofMerged.levels,
)
