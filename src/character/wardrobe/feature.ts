// Fashions, shapes and pets that the player has and wears.
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { updateCritterModel } from '../../world/figures/mapLooks'

const bus = EventUtils.instance

export default feature({
  messages: {
    [ProtoId.S_751]({ intValue }) {
      if (intValue) GameAPI.selfData?.clothesTransfromList.push(intValue)
      bus.emit(EventType.CLOTHESPRESSTRANSFORM_JH)
    },
    [ProtoId.S_752]({ strValue: skin }) {
      const look = DataManager.getData('FashionTransfromCfg', skin)?.res ?? 0
      GameAPI.setPlayerValue(ATT.net_clothespresstransform_res, look)
      if (GameAPI.selfData) {
        GameAPI.selfData.clothesTransfromHuanHuaid = skin
        updateCritterModel(GameAPI.selfData.critterData)
      }
      bus.emit(EventType.CLOTHESPRESSTRANSFORM_HH)
    },
    [ProtoId.S_755](message) {
      GameAPI.selfData?.fashionChange(message)
      bus.emit(EventType.FASHION_CHANGE)
    },
    [ProtoId.S_758]({ intValue: pet, strValue: time }) {
      if (pet) {
        GameAPI.selfData?.clothesPetList.push(pet)
        GameAPI.selfData?.clothesPetTimeList.push(time)
      }
      bus.emit(EventType.CLOTHESPRESSPET_JH)
    },
    [ProtoId.S_759]({ intValue }) {
      if (GameAPI.selfData) GameAPI.selfData.clothesPetHuanHuaid = intValue
      bus.emit(EventType.CLOTHESPRESSPET_HH)
    },
    [ProtoId.S_760]({ usePetId, pets }) {
      const self = GameAPI.selfData
      if (self) {
        self.clothesPetHuanHuaid = usePetId
        self.clothesPetList.splice(0, Infinity, ...pets.map(pet => pet.intValue))
        self.clothesPetTimeList.splice(0, Infinity, ...pets.map(pet => pet.strValue))
      }
      if (!pets.length) UIManager.instance?.showPanel(PANEL_ID.PetTimeEndPop)
      bus.emit(EventType.CLOTHESPRESSPET_HH)
      bus.emit(EventType.CLOTHESPRESSPET_JH)
    },
  },
})
