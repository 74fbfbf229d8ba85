// What keys of a keyboard do in the rooms above.
import { need } from '../engine/needs'

export const quickBarManager = need('combat', {
  /** The skill or item in the slot that belongs to the key. */
  getQuickBarDataByKeyCode: (_keyCode: number): { isSkill: boolean; id: string } | null => null,
})
export const skillControl = need('combat', { manaulUseSkill: (_skillId: number): void => {} })
export const pickManager = need('combat', { doAutoPickup: (_flag: boolean): void => {} })
export const itemManager = need('items', {
  isEquipment: (_id: string): boolean => false,
  try2UseItemById: (_id: string): void => {},
})
export const uiManager = need('ui', { closeEscPanel: (): void => {} })
