// Calls that the room `combat` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** The quick bar. */
export const quickBarManager = need('combat', {
  /** The skill or item in the slot of a key. */
  getQuickBarDataByKeyCode: (_keyCode: number): { isSkill: boolean; id: string } | null => null,
})
