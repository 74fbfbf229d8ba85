// The welfare cards (超值双卡), which bring gifts each day for a week or for good.
import { cards } from '../activities/plans/cards'
import { rows } from '../rows'

export default rows('ChaoZhiShuangKaCfg', { references: { giftId: 'RechargeCfg', things: 'ItemCfg' } }, cards)
