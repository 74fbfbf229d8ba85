import { need } from '../engine/needs'

export const familyManager = need('social', {
  /** The own guild's level; nothing without a guild. */
  level: (): number | undefined => undefined,
  familyName: (): string => '',
  /** The player's points in the guild's store. */
  setStoreScore: (_score: number): void => {},
})
