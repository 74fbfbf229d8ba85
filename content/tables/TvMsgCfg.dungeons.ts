// The invitation of friends and guild members into a room for a cross-server dungeon (跨服副本).
import { CHANNEL_TAG, MsgType } from '../../src/config/enums'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import type { TvMsg } from '../../src/ui/tables'
import { rows } from '../rows'

const call: TvMsg & { id: string } = {
  id: 'room_call',
  msg: '<color=#3cfff0>chrName{p{0}}</color>开了“p{1}”的房间，正等您同去！',
  exlink: '<color=#ffcf6a>前往</color>',
  exlinkPar: `open,${PANEL_ID.KuafuDungeonPanel}`,
  pos: [MsgType.TOP_BROADCAST, MsgType.CHAT],
  channel: CHANNEL_TAG.ALL,
}

export default rows('TvMsgCfg', [call])
