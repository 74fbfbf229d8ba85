// Result codes and hints of activities (活动).
import { MsgType } from '../../src/config/enums'
import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_begins', code: 541, value: '【p{0}】已经开始！', pos: [MsgType.TOP_BROADCAST] },
  { id: 'e_over', code: 542, value: '【p{0}】已经结束', pos: [MsgType.TOP_BROADCAST] },
  { id: 'e_activity_over', code: 543, value: '活动已经结束，未领取的奖励由邮件送达' },
  { id: 'e_sold_out', code: 544, value: '已达购买次数上限' },
])
