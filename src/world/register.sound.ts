// What the world lets one hear; skills, steps and level-ups sound where they happen.
import { ATT } from '../config/ATT'
import { DataManager } from '../config/DataManager'
import { AudioManager, SoundName } from '../core/AudioManager'
import { EventType } from '../core/EventType'
import { EventUtils } from '../core/EventUtils'
import { GameAPI } from '../core/GameAPI'
import { CritterType } from './CritterConst'
import { CritterManager } from './CritterManager'

const bus = EventUtils.instance
const figure = (id: string) => CritterManager.instance.getCritter(id)

bus.on(EventType.MAP_LOADED, () =>
  AudioManager.playMusic(DataManager.getData('MapCfg', GameAPI.curMapId)?.music ?? SoundName.field),
)
bus.on(EventType.HURTED, () => AudioManager.playSound(SoundName.hit))
bus.on(EventType.CRITTER_DEAD, id => {
  if (figure(id)?.type === CritterType.MONSTER) AudioManager.playSound(SoundName.die)
})
bus.on(EventType.CRITTER_RELIVE, id => {
  if (id === GameAPI.selfId) AudioManager.playSound(SoundName.revive)
})
bus.on(EventType.DROP_ITEM_ADDED, id => {
  // the same is told of a drop that becomes anybody's
  if (figure(id)?.getAttValue(ATT.net_item_owner) !== -1) AudioManager.playSound(SoundName.drop)
})
bus.on(EventType.FLY_MONEY, () => AudioManager.playSound(SoundName.coin))
