// Calls that the room `world` fills in; see `src/engine/needs.ts`.
import type { Node } from '../engine/Node'
import { need } from '../engine/needs'

export const mapScene = need('world', {
  /** What lies over all figures of the map, in map pixels. */
  topNode: (): Node | null => null,
})
