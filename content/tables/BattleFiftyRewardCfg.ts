// The prizes of the battle of fifty (五十人决赛), by rank.
import { fiftyPrizes } from '../pvp/arenas'
import { rows } from '../rows'

export default rows(
  'BattleFiftyRewardCfg',
  { key: ['rank'], references: { rewards: 'ItemCfg' } },
  fiftyPrizes,
)
