// The news about stalls (摆摊) in the market's channel, with a link to the stall.
import { CHANNEL_TAG, MsgType } from '../../src/config/enums'
import type { TvMsg } from '../../src/ui/tables'
import { rows } from '../rows'
import { systems } from '../systems'

const news = (id: string, msg: string): TvMsg & { id: string } => ({
  id,
  msg: `<color=#3cfff0>chrName{p{0}}</color>${msg}`,
  lv: systems.so_baitan.opens,
  exlink: '<color=#ffcf6a>前往</color>',
  exlinkPar: 'maplink',
  pos: [MsgType.CHAT],
  channel: CHANNEL_TAG.MARKET,
})

export default rows('TvMsgCfg', [
  news('ware', '的摊位上新：itemLink2{p{1}}×p{4}，每件p{5}灵符。'),
  news('sold', '的摊位售出itemLink2{p{1}}×p{4}，每件p{5}灵符。'),
])
