// The battle pass (通行证): the rewards of each level.
import { serverPass } from '../activities/plans/passes'
import { rows } from '../rows'

const itemLink = { to: 'ItemCfg', ids: ([id]: readonly [string, number]) => [id] } as const

export default rows(
  'ZhanLingRewardCfg',
  { key: ['lv'], references: { itemCommon: itemLink, itemHigh: itemLink } },
  serverPass.levels,
)
