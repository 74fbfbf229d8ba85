import { cards } from '../activities/plans/cards'
import { rows } from '../rows'

export default rows('ChaoZhiShuangKaCfg', { points: { giftId: 'RechargeCfg', things: 'ItemCfg' } }, cards)
