// The news for a team that one of its members has opened a hidden map (隐境), with a link to it.
import { CHANNEL_TAG, MsgType } from '../../src/config/enums'
import { charts } from '../bosses/charts'
import { rows } from '../rows'

export default rows(
  'TvMsgCfg',
  charts.map(({ map, name }) => ({
    id: `hidden_${map}`,
    msg: `<color=#3cfff0>chrName{p{0}}</color>打开了隐藏地图“${name}”，正等您同去！`,
    exlink: '<color=#ffcf6a>前往</color>',
    exlinkPar: `enter,${map}`,
    pos: [MsgType.TOP_BROADCAST, MsgType.CHAT],
    channel: CHANNEL_TAG.ALL,
  })),
)
