// Broadcasts to all players (公告), which `announceAll` of the server sends. `p{0}` is the first parameter of a message.
// A word around a parameter, as in `mapName{p{1}}`, turns an id into a name or a link.
import { CHANNEL_TAG, MsgType } from '../../src/config/enums'
import { Lang } from '../../src/config/Lang'
import type { TvMsg } from '../../src/ui/tables'
import { rows } from '../rows'
import { patrons } from '../world/events'

/** A broadcast above the map and in the chat. */
const news = (id: string, msg: string, more: Partial<TvMsg> = {}): TvMsg & { id: string } => ({
  id,
  msg,
  pos: [MsgType.TOP_BROADCAST, MsgType.CHAT],
  channel: CHANNEL_TAG.ALL,
  ...more,
})
const onlyInChat = { pos: [MsgType.CHAT] }
const playerName = '<color=#3cfff0>chrName{p{0}}</color>'

export default rows('TvMsgCfg', [
  news(
    'boss',
    `${playerName}在<color=#64ea1a>mapName{p{1}}</color>击败了<color=#ff6a55>monsterName{p{2}}</color>！`,
  ),
  news('find', `恭喜${playerName}在mapName{p{1}}拾得itemLink2{p{2}}！`),
  news('patron', `财气汇聚，<color=#ff6a55>p{0}</color>已在<color=#64ea1a>${patrons.name}</color>现身！`, {
    lv: patrons.opens,
    exlink: '<color=#ffcf6a>前往</color>',
    exlinkPar: `enter,${patrons.map}`,
  }),
  news('divine', `恭喜${playerName}鉴定出p{1}星神装shenZhuangItem{p{2}}！`),
  news('maintenance', `${Lang.servernotice_1}：${Lang.servernotice_2.replace('%s', 'p{0}')}`),
  news('maintenance_off', `${Lang.servernotice_1}：原定的维护已取消，请放心游戏`),
  news('level', `恭喜${playerName}升到了<color=#fff000>p{1}级</color>！`, onlyInChat),
])
