import { type Place, sound } from '../engine/sound'

/** The sounds that the game names itself; skills and maps bring their own names. */
export const SoundName = {
  // music
  login: 'login',
  selectrole: 'selectrole',
  /** The music of maps that have none of their own. */
  field: 'field',
  /** The music while the player fights a boss. */
  boss: 'boss',

  click: 'click',
  walk: 'walk',
  run: 'run',
  open_door: 'stonedoor',
  levelup: 'levelup',
  Transfer: 'transfer',
  hit: 'hit',
  die: 'die',
  revive: 'revive',
  drop: 'drop',
  /** A rare item drops. */
  treasure: 'treasure',
  coin: 'coin',
  /** A critical hit. */
  crit: 'crit',
  /** The player is hit. */
  hurt: 'hurt',
  /** The player dies. */
  fall: 'fall',
  /** A boss comes into sight. */
  roar: 'roar',
  /** The player's attempt to improve something has succeeded. */
  won: 'won',
  /** The player's attempt to improve something has failed. */
  lost: 'lost',
  /** A task is completed. */
  done: 'done',
  whisper: 'whisper',
  letter: 'letter',
  /** A daily event begins. */
  horn: 'horn',
} as const

/** Plays music and sound effects. Volumes go from 0 to 100. */
export class AudioManager {
  /** Called when a scene starts: stops the sounds that the previous scene left playing. */
  static init(): void {
    sound.stop()
  }

  static get enableMusic(): boolean {
    return sound.musicOn
  }
  static set enableMusic(on: boolean) {
    sound.musicOn = on
  }
  static get enableSound(): boolean {
    return sound.effectsOn
  }
  static set enableSound(on: boolean) {
    sound.effectsOn = on
  }
  static setVolume(volume: number): void {
    sound.musicVolume = volume
  }
  static setSoundVolume(volume: number): void {
    sound.effectVolume = volume
  }

  static playMusic(name: string): void {
    sound.playMusic(name)
  }
  static stopAudio(): void {
    sound.stop()
  }
  static playSound(name: string): void {
    sound.play(name)
  }
  /** Plays a sound that another figure makes, from its side of the screen and as loud as it is near. */
  static playBeside(name: string, place: Place): void {
    sound.play(name, place)
  }
  static playClick(): void {
    sound.play(SoundName.click)
  }
  static playWalk(): void {
    sound.play(SoundName.walk)
  }
  static playRun(): void {
    sound.play(SoundName.run)
  }
}
