// The messages for streamers about the gifts that they can give (主播福利).
import { CHANNEL_TAG, MsgType } from '../../src/config/enums'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import type { TvMsg } from '../../src/ui/tables'
import { rows } from '../rows'

/** A line in the chat with a link to a window. */
const messageWithLink = (
  id: string,
  msg: string,
  exlink: string,
  panel: PANEL_ID,
): TvMsg & { id: string } => ({
  id,
  msg,
  exlink: `<color=#ffcf6a>${exlink}</color>`,
  exlinkPar: `open,${panel}`,
  pos: [MsgType.CHAT],
  channel: CHANNEL_TAG.ALL,
})

export default rows('TvMsgCfg', [
  messageWithLink(
    'live_help',
    '您是本服主播，今日可为玩家送出p{0}份福利。',
    '主播专属',
    PANEL_ID.LiveHelpPanel,
  ),
  messageWithLink('live_boost', '直播时可用小窗随时送出福利。', '主播助力', PANEL_ID.LiveZhuLiPanel),
])
