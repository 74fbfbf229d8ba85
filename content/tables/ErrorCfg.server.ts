// Result codes and hints about the account, the connection and the saved progress.
import { MsgType } from '../../src/config/enums'
import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_login_frozen', code: 121, value: '账号被冻结，请联系客服' },
  { id: 'e_login_closed', code: 122, value: '服务器维护中...' },
  // long enough to be read in the middle of a fight
  {
    id: 'e_unsaved',
    code: 125,
    value: '服务器暂时无法保存进度，请稍候',
    pos: [MsgType.CENTER_BOTTOM],
    time: 8_000,
  },
  { id: 'e_saved', code: 126, value: '服务器已恢复保存进度', pos: [MsgType.CENTER_BOTTOM], time: 4_000 },
  {
    id: 'e_damaged',
    code: 131,
    value: '您的角色存档已损坏，原档已另行保管，请联系客服',
    pos: [MsgType.CENTER_BOTTOM],
    time: 8_000,
  },
  { id: 'e_full', code: 127, value: '状态已满，无需使用' },
  { id: 'e_gift', code: 124, value: '礼包码无效' },
  // a text that the server itself writes, for game masters
  { id: 'e_text', code: 123, value: 'p{0}' },
])
