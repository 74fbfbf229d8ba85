// Calls that the room `pvp` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

interface RankedFight {
  redScore: number
  blueScore: number
  /** When it ends, by the server's clock in ms. */
  time: number
}

export const battleManager = need('pvp', {
  /** Lives that the player of that name has left in the contest of three against three. */
  get3v3ReliveCount: (_name: string): number => Number.POSITIVE_INFINITY,
  /** The latest score; nothing before the first. */
  mapRankData: (): RankedFight | undefined => undefined,
  /** The windows of the arenas close on the way into a map. */
  intoMapCleanPanel: (): void => {},
  /** How often the player still comes back in the fight on this map; -1 without an end. */
  lifeCount: (): number | undefined => undefined,
})
