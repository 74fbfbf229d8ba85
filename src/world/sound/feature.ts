// What the world lets one hear; skills, steps and level-ups sound where they happen.
import { DataManager } from '../../config/DataManager'
import { AudioManager, SoundName } from '../../core/AudioManager'
import { EventType } from '../../core/EventType'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'

/** Whom the player fights; what others kill around is not heard. */
let target = ''

export default feature({
  events: {
    [EventType.MAP_LOADED]: () =>
      AudioManager.playMusic(DataManager.getData('MapCfg', GameAPI.curMapId)?.music ?? SoundName.field),
    [EventType.HURTED](id) {
      target = id
      AudioManager.playSound(SoundName.hit)
    },
    [EventType.CRITTER_DEAD](id) {
      if (id === target) AudioManager.playSound(SoundName.die)
    },
    [EventType.CRITTER_RELIVE](id) {
      if (id === GameAPI.selfId) AudioManager.playSound(SoundName.revive)
    },
    /** Something is there to be picked up. */
    [EventType.DROP_ITEM_ADDED]: () => AudioManager.playSound(SoundName.drop),
    [EventType.FLY_MONEY]: () => AudioManager.playSound(SoundName.coin),
  },
})
