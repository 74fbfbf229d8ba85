// The voucher for streamers (激活券), which opens a gift without a recharge.
import { FOR_STREAMERS, VOUCHER } from '../../src/activities/offers/streamers'
import { EVERY_JOB } from '../../src/config/enums'
import { rows } from '../rows'
import { item } from './ItemCfg'

export default rows('ItemCfg', { key: ['itemId'] }, [
  // customer service mails it to streamers
  item(VOUCHER, '激活券', 'ticket', {
    quality: 4,
    canUse: 1,
    needJob: EVERY_JOB,
    useAttr: ['M_GrantGift'],
    useAttrPars: [FOR_STREAMERS],
    desc: '主播专用。“锦上添花”礼包出现时使用，无需充值即可领取。',
  }),
])
