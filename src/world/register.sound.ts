// What the world lets one hear; skills, steps and level-ups sound where they happen.
import { DataManager } from '../config/DataManager'
import { AudioManager, SoundName } from '../core/AudioManager'
import { EventType } from '../core/EventType'
import { EventUtils } from '../core/EventUtils'
import { GameAPI } from '../core/GameAPI'

const bus = EventUtils.instance

bus.on(EventType.MAP_LOADED, () =>
  AudioManager.playMusic(DataManager.getData('MapCfg', GameAPI.curMapId)?.music ?? SoundName.field),
)
/** Whom the player fights; what others kill around is not heard. */
let target = ''
bus.on(EventType.HURTED, id => {
  target = id
  AudioManager.playSound(SoundName.hit)
})
bus.on(EventType.CRITTER_DEAD, id => {
  if (id === target) AudioManager.playSound(SoundName.die)
})
bus.on(EventType.CRITTER_RELIVE, id => {
  if (id === GameAPI.selfId) AudioManager.playSound(SoundName.revive)
})
/** Something is there to be picked up. */
bus.on(EventType.DROP_ITEM_ADDED, () => AudioManager.playSound(SoundName.drop))
bus.on(EventType.FLY_MONEY, () => AudioManager.playSound(SoundName.coin))
