import { seasonPrizes } from '../pvp/arenas'
import { rows } from '../rows'

export default rows('Battle3v3SeasonRewardCfg', { key: ['rank'], references: { reward: 'ItemCfg' } }, [
  ...seasonPrizes,
])
