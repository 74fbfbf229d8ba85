// Result codes of the chat (聊天).
import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_chat_pace', code: 481, value: '发送消息过于频繁！' },
  { id: 'e_chat_empty', code: 482, value: '消息不能为空！' },
  { id: 'e_chat_abroad', code: 483, value: '跨服地图上才能使用跨服频道' },
])
