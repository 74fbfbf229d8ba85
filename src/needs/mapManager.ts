// Calls that the room `world` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

type Id = string | number

/** The current map, and journeys to others. */
export const mapManager = need('world', {
  /** Takes the player to a townsperson at once. */
  fly2Npc: (_npcId: Id): void => {},
  /** Whether the player may choose to pick up only his own items on this map. */
  mapCheckSelfPick: (): boolean => true,
  /** The id of the current map; empty before the first one. */
  curMapId: (): string => '',
  /** Makes the next entry count as one into a new map, even if it is the same. */
  forgetLastMap: (): void => {},
  /** Puts the player on a map. */
  doEnterMap: (_mapId: string, _x: number, _y: number, _dir?: number): void => {},
  /** Whether the player only visits the map, such as an instance, and returns afterwards to where he came from. */
  isFuBen: (): boolean => false,
  /** Whether the player is on an instance of his own or in a contest, from which nobody may call him away. */
  isBound: (): boolean => false,
  /** Whether the player's target is a boss. */
  isAtBoss: (): boolean => false,
  /** Whether the player is on ground where nobody may fight. */
  isSafe: (): boolean => true,
  /** Whether the player is in a cross-server arena. */
  isKuaFuMap: (): boolean => false,
  /** Whether the player is on his way to a map that hasn't been loaded yet. */
  isMapChanging: (): boolean => false,
})
