import { need } from '../engine/needs'

export const familyStorePanel = need('social', {
  /** The guild's store is in sight, and a tap there moves an item at once. */
  quickOper: (): boolean => false,
})
