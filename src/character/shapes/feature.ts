// Shapes (化形), which replace the whole figure of the player.
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { updateCritterModel } from '../../world/figures/mapLooks'
import { isDue, shapes } from './shapes'

declare module '../../core/events' {
  interface Events {
    /** The player has gained a shape. */
    CLOTHESPRESSTRANSFORM_JH: []
  }
}

const bus = EventUtils.instance

export default feature({
  messages: {
    [ProtoId.S_751]({ id }) {
      if (id) GameAPI.me.clothesTransfromList.push(id)
      bus.emit(EventType.CLOTHESPRESSTRANSFORM_JH)
    },
    [ProtoId.S_752]({ id: skin }) {
      const look = DataManager.getData('FashionTransfromCfg', skin)?.res ?? 0
      GameAPI.setPlayerValue(ATT.net_clothespresstransform_res, look)
      GameAPI.me.clothesTransfromHuanHuaid = skin
      updateCritterModel(GameAPI.me.critterData)
      bus.emit(EventType.CLOTHESPRESSTRANSFORM_HH)
    },
  },
  redDots: {
    huaxing: {
      // shapes are unlocked by the regalia of divine authority (神权)
      system: 'so_shenquan',
      hint: 'so_huaxing',
      isDue: () => shapes().some(isDue),
      events: [EventType.CLOTHESPRESSTRANSFORM_JH, 'TRACK_STEP'],
      bag: true,
    },
  },
})
