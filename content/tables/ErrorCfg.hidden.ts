import { MsgType } from '../../src/config/enums'
import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_map_rule', code: 9101, value: '进入此地需p{0}' },
  { id: 'e_hidden_over', code: 9102, value: '时限已到，隐藏地图将你送回' },
  {
    id: 'e_hidden_call',
    code: 9103,
    value: 'p{0}打开了隐藏地图“p{1}”，正等您同去：激战BOSS · 稀有 · 隐境',
    pos: [MsgType.CHAT, MsgType.CENTER_BOTTOM],
  },
])
