// Calls that the room `world` fills in; see `src/engine/needs.ts`.
import type { Node } from '../engine/Node'
import { need } from '../engine/needs'

/** The scene of the map. */
export const mapScene = need('world', {
  /** The layer in front of all figures, in map pixels. */
  topNode: (): Node | null => null,
})
