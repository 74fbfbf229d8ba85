// Destinies (命格): pieces that the player hunts for, wears and raises.
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { fill } from '../../engine/needs'
import { ItemIndex } from '../../items/things/ItemConst'
import { checkItemEnough, getRealItems } from '../../items/things/queries'
import { lieMingManager } from '../../needs/lieMingManager'
import { PfManger } from '../../platform/channel/PfManger'
import { LieMingManager } from './LieMingManager'

/** Whether the player can pay for a hunt at the lit stage. */
export function canHunt(): boolean {
  const [id, count] = LieMingManager.lit?.needItem[0] ?? []
  return id !== undefined && checkItemEnough(id, count)
}

export default feature({
  fills: [fill(lieMingManager, LieMingManager)],
  prepared: ({ lieMingBuilder }) => LieMingManager.setPlayerLeiMingDate(lieMingBuilder),
  events: {
    DAY_UPDATE() {
      LieMingManager.data._times = 0
    },
  },
  attributes: {
    // the server sends these two only to the player himself
    all: {
      [ATT.mingge_chip]: ({ newValue }) => LieMingManager.setData('_chip', Number(newValue)),
      [ATT.mingge_exp]: ({ newValue }) => LieMingManager.setData('_exp', Number(newValue)),
    },
  },
  messages: {
    [ProtoId.S_813]({ slots }) {
      LieMingManager.data._equip_opened = slots
      EventUtils.instance.emit('LIE_MING_EQUIP_VIEW_CHANGE')
    },
  },
  redDots: {
    lieming: {
      system: 'so_lieming',
      // players of the Drovan edition get no hint
      hints: { so_lieming: () => !PfManger.isDrovan },
      isDue: () => canHunt() || getRealItems(ItemIndex.equipLieMing).some(LieMingManager.canLevelUp),
      bag: true,
      events: ['DESTINY_CHANGE'],
    },
  },
})
