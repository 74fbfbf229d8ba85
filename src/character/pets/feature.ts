// Pets (跟宠): one of them follows the player, some of them only for a time.
import { ProtoId } from '../../../protocol/ids'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { isTrialTime } from '../../ui/notices/MsgManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { isAnyDue } from './pets'

declare module '../../core/events' {
  interface Events {
    /** The player has gained a pet, or the time of one has changed or is over. */
    CLOTHESPRESSPET_JH: []
  }
}

const bus = EventUtils.instance

export default feature({
  messages: {
    /** A new pet, or a new time for one that the player already has. */
    [ProtoId.S_758]({ id, until }) {
      const { clothesPetList: pets, clothesPetTimeList: times } = GameAPI.me
      if (id) {
        const known = pets.indexOf(id)
        const index = known < 0 ? pets.length : known
        pets[index] = id
        times[index] = until
      }
      bus.emit(EventType.CLOTHESPRESSPET_JH)
    },
    [ProtoId.S_759]({ id }) {
      GameAPI.me.clothesPetHuanHuaid = id
      bus.emit(EventType.CLOTHESPRESSPET_HH)
    },
    [ProtoId.S_760]({ usePetId, pets, left }) {
      const { me } = GameAPI
      me.clothesPetHuanHuaid = usePetId
      me.clothesPetList.splice(0, Infinity, ...pets.map(pet => pet.id))
      me.clothesPetTimeList.splice(0, Infinity, ...pets.map(pet => pet.until))
      // The player is told that he has no pet any more, or that the one that followed him has left. About the latter,
      // `MsgManager` asks a question of its own in the first days of a server.
      if (!pets.length || (left && !isTrialTime())) UIManager.instance?.offerPanel(PANEL_ID.PetTimeEndPop)
      bus.emit(EventType.CLOTHESPRESSPET_HH)
      bus.emit(EventType.CLOTHESPRESSPET_JH)
    },
  },
  redDots: {
    genchong: {
      hint: 'so_genchong',
      isDue: isAnyDue,
      events: [EventType.CLOTHESPRESSPET_JH],
      bag: true,
    },
  },
})
