import { seasonPrizes } from '../pvp/arenas'
import { rows } from '../rows'

export default rows('BattleSeasonRewardCfg', { key: ['rank'], references: { reward: 'ItemCfg' } }, [
  ...seasonPrizes,
])
