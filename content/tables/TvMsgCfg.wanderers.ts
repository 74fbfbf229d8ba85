import { CHANNEL_TAG, MsgType } from '../../src/config/enums'
import { arrivalOf, wanderers } from '../bosses/lairs'
import { rows } from '../rows'

// Bosses that come by themselves, with the way to them, for all whom their ground lets in.
export default rows(
  'TvMsgCfg',
  wanderers.map(({ id, ground }) => ({
    id: arrivalOf(id),
    msg: '<color=#ff6a55>monsterName{p{0}}</color>（p{1}级）现身<color=#64ea1a>mapName{p{2}}</color>！',
    lv: ground.from,
    exlink: '<color=#ffcf6a>前往</color>',
    exlinkPar: 'maplink',
    pos: [MsgType.TOP_BROADCAST, MsgType.CHAT],
    channel: CHANNEL_TAG.ALL,
  })),
)
