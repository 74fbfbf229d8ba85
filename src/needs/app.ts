// Calls that the room `app` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** The start of the game. */
export const app = need('app', {
  /** Loads the rooms that a player needs on the map, whose message handlers must precede the first connection. */
  loadRooms: (): Promise<void> => Promise.resolve(),
  /** Loads everything that a player sees when he enters the world, before he arrives there. */
  expectWorld: (): Promise<void> => Promise.resolve(),
  /** Makes sure that the features of a room are loaded. Some are only loaded after the map. */
  loadRoom: (_room: string): Promise<void> => Promise.resolve(),
  /** Prepares the map for the player's arrival. */
  openMap: (): Promise<void> => Promise.resolve(),
  /** Makes the next loading of the page bring the player back into the world by itself. */
  leadBack: (): void => {},
})
