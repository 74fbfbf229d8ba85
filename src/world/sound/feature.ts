// Music and sounds of the map. Skills, steps and new levels play their sounds by themselves.
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { PK_RELATION } from '../../config/enums'
import { AudioManager, SoundName } from '../../core/AudioManager'
import { EventType } from '../../core/EventType'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { TimeManager } from '../../core/TimeManager'
import { CritterManager } from '../figures/CritterManager'
import { isBoss } from '../figures/mapRelations'

/** Seconds after the last hit on a boss, and seconds after its death, until the music of the fight ends. */
const AFTER_LAST_HIT = 12
const AFTER_DEATH = 4
/** Seconds until the map's next piece of music begins. Most pieces have then played a whole number of times. */
const PIECE_TIME = 320

/** The figure that the player hit last. Only its death has a sound, not that of others nearby. */
let target = ''
/** The timer for the next change of music. */
let musicTimer = 0
let isFighting = false
/** The bosses of the map that the player has already heard. */
const heardBosses = new Set<string>()

/** Whether a figure is a living boss and an enemy. */
function isThreat(id: string): boolean {
  const figure = CritterManager.instance.getCritter(id)
  const isEnemy = figure?.getAttValue(ATT.net_pk_relation) === PK_RELATION.ENEMY
  return isEnemy && !figure.isDead() && isBoss(templateOf(id))
}

const here = () => DataManager.getData('MapCfg', GameAPI.curMapId)
/** The row in `MonsterCfg` of a figure on the map. */
const templateOf = (id: string): string =>
  CritterManager.instance.getCritter(id)?.getData().getString(ATT.net_template_id) ?? ''

/** Plays a piece of music, and calls `then` after some seconds. */
function play(name: string, seconds: number, then: () => void): void {
  TimeManager.clearTimer(musicTimer)
  musicTimer = TimeManager.doOnce(then, seconds)
  AudioManager.playMusic(name)
}
/** Plays the music of the map: the piece of this number, and then the next ones. */
function playLand(piece = 0): void {
  isFighting = false
  const pieces = here()?.music ?? []
  play(pieces[piece % pieces.length] ?? SoundName.field, PIECE_TIME, () => playLand(piece + 1))
}
/** Plays the music of a boss fight, but not in arenas, which have their own. */
function playFight(seconds: number): void {
  if (here()?.isArena) return
  isFighting = true
  play(SoundName.boss, seconds, playLand)
}

export default feature({
  events: {
    [EventType.MAP_ENTER]: () => heardBosses.clear(),
    [EventType.MAP_LOADED]: () => playLand(),
    [EventType.ADD_MONSTER](ids) {
      const bosses = ids.filter(id => !heardBosses.has(id) && isThreat(id))
      for (const id of bosses) heardBosses.add(id)
      if (bosses.length) AudioManager.playSound(SoundName.roar)
    },
    [EventType.HURTED](id) {
      target = id
      AudioManager.playSound(SoundName.hit)
      if (isBoss(templateOf(id))) playFight(AFTER_LAST_HIT)
    },
    [EventType.CRITTER_DEAD](id) {
      if (id === GameAPI.selfId) AudioManager.playSound(SoundName.fall)
      else if (id === target) AudioManager.playSound(SoundName.die)
      if (isFighting && isBoss(templateOf(id))) playFight(AFTER_DEATH)
    },
    [EventType.CRITTER_RELIVE](id) {
      if (id === GameAPI.selfId) AudioManager.playSound(SoundName.revive)
      else if (isThreat(id)) AudioManager.playSound(SoundName.roar)
    },
    [EventType.FLY_MONEY]: () => AudioManager.playSound(SoundName.coin),
  },
  ended: () => TimeManager.clearTimer(musicTimer),
})
