// The hint when player and partner fuse (合体).
import { MsgType } from '../../src/config/enums'
import { fusion } from '../character/partners'
import { rows } from '../rows'

export default rows('ErrorCfg', [
  {
    id: 'e_heti',
    code: 507,
    value: `${fusion.name}！恢复p{0}%生命，攻击提高p{1}%`,
    pos: [MsgType.CENTER_BOTTOM],
    time: 4_000,
  },
])
