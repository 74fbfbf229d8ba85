// Result codes of the workshops for divine gear (神装).
import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_god_bore', code: 5631, value: '7星及以上神装可打孔，每件神装最多可打1个孔位' },
  { id: 'e_god_hole', code: 5641, value: '请先为神装打孔' },
])
