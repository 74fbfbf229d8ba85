// What gear is worth to those who ask for gifts.

/** From level 30 on, as `donate_help` says: they want gear of those who know what they give away. */
const FIRST_TIER = 4
/** Weapon and clothes. */
const MAIN = 2

/** Ten ordinary pieces of one's own tier are enough for the reward of 1000; finer ones count for more. */
export function donation(tier: number, slot: number, quality: number): { donate?: number } {
  if (tier < FIRST_TIER) return {}
  return { donate: Math.round((70 + 4 * tier) * (slot < MAIN ? 1.5 : 1) * (1 + quality / 4)) }
}
