// Calls that the room `world` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

type Id = string | number

export const mapManager = need('world', {
  /** Takes the player to the townsperson at once. */
  fly2Npc: (_npcId: Id): void => {},
  /** The current map lets the player choose to pick up only what is theirs. */
  mapCheckSelfPick: (): boolean => true,
  /** Empty until the first map was entered. */
  curMapId: (): string => '',
  /** The next entry counts as a new map, even into the same one. */
  forgetLastMap: (): void => {},
  /** The player is on that map now. */
  doEnterMap: (_mapId: string, _x: number, _y: number, _dir?: number): void => {},
  /** The map is of the player's own, or for a fight. */
  isFuBen: (): boolean => false,
  /** It is the player's own, or a contest: nobody is called away from there. */
  isBound: (): boolean => false,
  /** His target is a boss. */
  isAtBoss: (): boolean => false,
  /** Nobody may fight where the player stands. */
  isSafe: (): boolean => true,
  /** The player fights in an arena between servers. */
  isKuaFuMap: (): boolean => false,
  /** The player is on the way to a map that hasn't loaded yet. */
  isMapChanging: (): boolean => false,
})
