import { MsgType } from '../../src/config/enums'
import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_begins', code: 541, value: '【p{0}】已经开始！', pos: [MsgType.TOP_BROADCAST] },
  { id: 'e_over', code: 542, value: '【p{0}】已经结束', pos: [MsgType.TOP_BROADCAST] },
])
