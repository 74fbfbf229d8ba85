// The battle pass after a merge (合服战令): the rewards of each level.
import { mergePass } from '../activities/plans/passes'
import { rows } from '../rows'

const itemLink = { to: 'ItemCfg', ids: ([id]: readonly [string, number]) => [id] } as const

export default rows(
  'HeFuZhanLingRewardCfg',
  { key: ['lv'], references: { itemCommon: itemLink, itemHigh: itemLink } },
  mergePass.levels,
)
