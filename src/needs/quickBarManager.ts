import { need } from '../engine/needs'

export const quickBarManager = need('combat', {
  /** The skill or item in the slot that belongs to the key. */
  getQuickBarDataByKeyCode: (_keyCode: number): { isSkill: boolean; id: string } | null => null,
})
