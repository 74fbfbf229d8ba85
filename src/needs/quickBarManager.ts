// Calls that the room `combat` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

export const quickBarManager = need('combat', {
  /** The skill or item in the slot that belongs to the key. */
  getQuickBarDataByKeyCode: (_keyCode: number): { isSkill: boolean; id: string } | null => null,
})
