// Calls that the room `pvp` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** The score of a fight between a red and a blue side. */
interface Score {
  redScore: number
  blueScore: number
  /** The time of its end in ms, by the server's clock. */
  time: number
}

/** Contests in arenas. */
export const battleManager = need('pvp', {
  /** The number of lives that a player has left in a contest of three against three. */
  get3v3ReliveCount: (_name: string): number => Number.POSITIVE_INFINITY,
  /** The latest score; undefined before the first one. */
  mapRankData: (): Score | undefined => undefined,
  /** Closes the windows of the arenas when the player enters a map. */
  intoMapCleanPanel: (): void => {},
  /**
   * The number of lives that the player has left in the contest on this map: -1 for unlimited lives, undefined before
   * the first score.
   */
  lifeCount: (): number | undefined => undefined,
})
