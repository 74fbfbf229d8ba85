import { cards } from '../activities/plans/cards'
import { rows } from '../rows'

export default rows('ChaoZhiShuangKaCfg', { references: { giftId: 'RechargeCfg', things: 'ItemCfg' } }, cards)
