// Result codes and hints of the welfare bosses (福利首领).
import { MsgType } from '../../src/config/enums'
import { rows } from '../rows'

const pos = [MsgType.TOP_SAID]

export default rows('ErrorCfg', [
  { id: 'e_welfare_used', code: 1721, value: '今日福利首领的奖励次数已用完，明日再来', pos },
  { id: 'e_welfare_back', code: 1722, value: '首领尚未复活，稍后再求助' },
  { id: 'e_welfare_over', code: 1723, value: '对方已不需要协助' },
  { id: 'e_welfare_soon', code: 1724, value: '刚刚发起过协助，请稍候片刻' },
  { id: 'e_welfare_help', code: 1725, value: 'p{0}前来助您一臂之力！', pos },
  { id: 'e_welfare_thanks', code: 1726, value: '协助p{0}击败首领，获得p{1}绑定灵符', pos },
])
