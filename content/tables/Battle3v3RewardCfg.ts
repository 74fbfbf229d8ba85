// The prizes of a fight of three against three (问鼎天下), for winners and losers.
import { leaguePrizes, trioPrize } from '../pvp/arenas'
import { rows } from '../rows'

export default rows(
  'Battle3v3RewardCfg',
  { key: ['rank', 'level'], references: { successRewards2: 'ItemCfg', failRewards12: 'ItemCfg' } },
  leaguePrizes.map(({ rank, level }) => ({
    rank,
    level,
    successRewards2: trioPrize(rank, level, { isWon: true }),
    failRewards12: trioPrize(rank, level, { isWon: false }),
  })),
)
