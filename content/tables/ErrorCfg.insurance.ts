// Hints when a murderer dies and loses a piece of equipment, or keeps it thanks to its insurance (装备投保).
import { MsgType } from '../../src/config/enums'
import { rows } from '../rows'

const position = { pos: [MsgType.CENTER_BOTTOM], time: 6_000 }

export default rows('ErrorCfg', [
  { id: 'e_gear_lost', code: 3381, value: '您身负血债，倒下时失落了【p{0}】', ...position },
  { id: 'e_gear_kept', code: 3382, value: '保险生效，【p{0}】得以保全，剩余保护次数：p{1}', ...position },
])
