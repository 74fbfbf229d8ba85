// What the player's equipment and weapons have been raised to.
import { ProtoId } from '../../../protocol/ids'
import { ArrayUtils } from '../../core/ArrayUtils'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'

const bus = EventUtils.instance

export default feature({
  messages: {
    // insured pieces
    [ProtoId.S_338](message) {
      const { intValue: container, intValue2: slot, intValue3: level } = message
      for (const entry of GameAPI.selfData?.touBaoList ?? [])
        if (entry.weidu === container) ArrayUtils.put(entry.lvs, slot, level)
      bus.emit(EventType.EQUIP_TOUBAO, message)
    },
    [ProtoId.S_340](message) {
      GameAPI.selfData?.updateBaoJianInfo(message)
      bus.emit(EventType.BAOJIAN_LEVEL_CHANGE, message)
    },
    [ProtoId.S_574]: message => bus.emit(EventType.EVENT_BAOSHI_KAIKONG, message),
    [ProtoId.S_581]({ shenBingSuitInfos }) {
      if (!shenBingSuitInfos.length) return
      if (GameAPI.selfData) GameAPI.selfData.shenBingSuitInfos = shenBingSuitInfos
      for (const _ of shenBingSuitInfos) bus.emit(EventType.OLD_SHENBING_REFRESH)
    },
    [ProtoId.S_582]({ moBingSuitInfos }) {
      if (!moBingSuitInfos.length) return
      if (GameAPI.selfData) GameAPI.selfData.moBingSuitInfos = moBingSuitInfos
      for (const _ of moBingSuitInfos) bus.emit(EventType.OLD_MOBING_REFRESH)
    },
  },
})
