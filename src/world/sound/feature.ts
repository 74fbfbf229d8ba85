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

/** Seconds without a hit, and seconds after a boss's death, until the music of a fight ends. */
const FIGHT_END = 12
const AFTERWARDS = 4
/** Seconds until the map's next piece of music begins. Most pieces have then played a whole number of times. */
const TURN = 320

/** The figure that the player hit last. Only its death has a sound, not that of others nearby. */
let target = ''
/** The timer for the next change of music. */
let musicTimer = 0
let isFighting = false
/** The bosses of the map that the player has already heard. */
const met = new Set<string>()

/** Whether a figure is a living boss and an enemy. */
function isThreat(id: string): boolean {
  const figure = CritterManager.instance.getCritter(id)
  const isEnemy = figure?.getAttValue(ATT.net_pk_relation) === PK_RELATION.ENEMY
  return isEnemy && !figure.isDead() && isBoss(rowOf(id))
}

const here = () => DataManager.getData('MapCfg', GameAPI.curMapId)
const rowOf = (id: string): string =>
  CritterManager.instance.getCritter(id)?.getData().getString(ATT.net_template_id) ?? ''

/** Plays a piece of music, and calls `then` after some seconds. */
function play(name: string, seconds: number, then: () => void): void {
  TimeManager.clearTimer(musicTimer)
  musicTimer = TimeManager.doOnce(then, seconds)
  AudioManager.playMusic(name)
}
/** Plays the music of the map, whose pieces take turns. */
function playLand(turn = 0): void {
  isFighting = false
  const pieces = here()?.music ?? []
  play(pieces[turn % pieces.length] ?? SoundName.field, TURN, () => playLand(turn + 1))
}
/** Plays the music of a boss fight, but not in arenas, which have their own. */
function playFight(seconds: number): void {
  if (here()?.isArena) return
  isFighting = true
  play(SoundName.boss, seconds, playLand)
}

export default feature({
  events: {
    [EventType.MAP_ENTER]: () => met.clear(),
    [EventType.MAP_LOADED]: () => playLand(),
    [EventType.ADD_MONSTER](ids) {
      const bosses = ids.filter(id => !met.has(id) && isThreat(id))
      for (const id of bosses) met.add(id)
      if (bosses.length) AudioManager.playSound(SoundName.roar)
    },
    [EventType.HURTED](id) {
      target = id
      AudioManager.playSound(SoundName.hit)
      if (isBoss(rowOf(id))) playFight(FIGHT_END)
    },
    [EventType.CRITTER_DEAD](id) {
      if (id === GameAPI.selfId) AudioManager.playSound(SoundName.fall)
      else if (id === target) AudioManager.playSound(SoundName.die)
      if (isFighting && isBoss(rowOf(id))) playFight(AFTERWARDS)
    },
    [EventType.CRITTER_RELIVE](id) {
      if (id === GameAPI.selfId) AudioManager.playSound(SoundName.revive)
      else if (isThreat(id)) AudioManager.playSound(SoundName.roar)
    },
    [EventType.FLY_MONEY]: () => AudioManager.playSound(SoundName.coin),
  },
  ended: () => TimeManager.clearTimer(musicTimer),
})
