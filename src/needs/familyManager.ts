import { need } from '../engine/needs'

export const familyManager = need('social', {
  /** The own guild's level; nothing without a guild. */
  level: (): number | undefined => undefined,
  /** The own guild's name; empty without a guild. */
  familyName: (): string => '',
  /** The player's points in the guild's store. */
  setStoreScore: (_score: number): void => {},
})
