// Hints in the fight against the world boss (世界首领).
import { MsgType } from '../../src/config/enums'
import { rows } from '../rows'

const pos = [MsgType.TOP_SAID]

export default rows('ErrorCfg', [
  { id: 'e_giant_cheer', code: 1691, value: '士气大振！攻击力提升p{0}%', pos },
  { id: 'e_giant_most', code: 1692, value: '士气已至顶峰，无需再鼓舞' },
  { id: 'e_giant_back', code: 1693, value: 'p{0}倒下了，片刻后又将卷土重来！', pos },
])
