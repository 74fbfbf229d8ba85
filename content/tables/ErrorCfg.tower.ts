// Result codes of the gem tower (百层玉塔).
import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_tower_closed', code: 661, value: '活动入口已关闭' },
  { id: 'e_tower_top', code: 662, value: '已到塔顶，离开后可从第1层重新挑战' },
  { id: 'e_tower_rolls', code: 663, value: '今日的骰子已用完，明日再来' },
  { id: 'e_tower_turns', code: 664, value: '今日的转盘次数已用完，明日再来' },
])
