import { FOR_STREAMERS, VOUCHER } from '../../src/activities/offers/streamers'
import { rows } from '../rows'
import { item } from './ItemCfg'

export default rows('ItemCfg', { key: ['itemId'] }, [
  // customer service sends it to streamers
  item(VOUCHER, '激活券', 'ticket', {
    quality: 4,
    canUse: 1,
    needJob: 3,
    useAttr: ['M_GrantGift'],
    useAttrPars: [FOR_STREAMERS],
    desc: '主播专用。“锦上添花”礼包出现时使用，无需充值即可领取。',
  }),
])
