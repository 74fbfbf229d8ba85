// The hint when the borrowed ring of speed (攻速戒指) is returned.
import { MsgType } from '../../src/config/enums'
import { rows } from '../rows'

export default rows('ErrorCfg', [
  {
    id: 'e_ring_over',
    code: 5861,
    value: '借来的攻速戒指已到期归还',
    pos: [MsgType.CENTER_BOTTOM],
    time: 6_000,
  },
])
