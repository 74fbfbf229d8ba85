// Hints on the moonlit island (苍月岛) and in the secret realm (太古秘境).
import { MsgType } from '../../src/config/enums'
import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_island_chests', code: 665, value: '今日的宝箱采集次数已用完，明日再来' },
  { id: 'e_island_done', code: 666, value: '今日对p{0}的击杀次数已用完，此战没有战利品' },
  { id: 'e_realm_lord', code: 667, value: 'p{0}在秘境中现身了！', pos: [MsgType.TOP_SAID] },
])
