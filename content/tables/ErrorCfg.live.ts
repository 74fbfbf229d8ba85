// Result codes and hints of the gifts that streamers give to players (主播福利).
import { MsgType } from '../../src/config/enums'
import { rows } from '../rows'

const news = { pos: [MsgType.CENTER_BOTTOM], time: 4_000 }

export default rows('ErrorCfg', [
  { id: 'e_live_max', code: 471, value: '今日的福利已全部送出' },
  { id: 'e_live_had', code: 472, value: '该玩家今日已领过这份福利' },
  { id: 'e_live_got', code: 473, value: '<color=#8fe35a>恭喜您获得主播送出的p{0}！</color>', ...news },
  {
    id: 'e_live_luck',
    code: 474,
    ...news,
    value: '<color=#8fe35a>主播助力：p{0}分钟内，怪物掉落几率提高一成！</color>',
  },
])
