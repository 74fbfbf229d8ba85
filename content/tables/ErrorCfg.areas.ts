// Hints when a player crosses the border of a safe area (安全区).
import { MsgType } from '../../src/config/enums'
import { rows } from '../rows'

// at the edge of the screen, because players cross such borders often, and the small map shows them, too
const pos = [MsgType.RIGHT_BOTTOM]

export default rows('ErrorCfg', [
  { id: 'e_area_safe', pos, value: '<color=#64ea1a>进入安全区域</color>' },
  { id: 'e_area_fight', pos, value: '离开安全区域，请小心行事' },
])
