import { chestOf, tierPrize, tiers } from '../arenas'
import { rows } from '../rows'

export default rows(
  'BattleLvRewardCfg',
  { key: ['rank', 'level'], points: { reward: 'ItemCfg', rewards: 'ItemCfg' } },
  tiers
    .filter(({ star }) => star === 1)
    .map(({ rank, level }) => ({
      rank,
      level,
      reward: chestOf(rank, level),
      rewards: tierPrize(rank, level),
      resId: 0,
    })),
)
