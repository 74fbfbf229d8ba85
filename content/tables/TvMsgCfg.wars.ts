// The news about the wars between guilds and servers (霸业大厅).
import { CHANNEL_TAG, MsgType } from '../../src/config/enums'
import type { TvMsg } from '../../src/ui/tables'
import { rows } from '../rows'

const news = (id: string, msg: string): TvMsg & { id: string } => ({
  id,
  msg,
  pos: [MsgType.TOP_BROADCAST, MsgType.CHAT],
  channel: CHANNEL_TAG.ALL,
})
const guildName = '<color=#ffcf6a>p{0}</color>'

export default rows('TvMsgCfg', [
  news('siege_taken', `${guildName}攻入内城，占据了王座！`),
  news('flag_taken', `${guildName}夺下了<color=#64ea1a>p{1}</color>！`),
  news('flag_won', `${guildName}在夺旗战中拔得头筹！`),
  news('realm_won', `${guildName}登上皇宫王座，号令诸服！`),
  news('siege_won', `${guildName}成为沙城之主！`),
])
