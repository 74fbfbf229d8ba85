// The tiers of gear: one for every ten levels, with ids of their own. "EB700" is of the seventh tier.

/** The levels of a tier, and the number of tiers. */
const LEVELS_PER_TIER = 10
const TIERS = 25

/** The best tier that a player may wear: the first up to level 9, the second from level 10 on, and so on. */
export const gearTier = (level: number): number => Math.min(TIERS, Math.floor(level / LEVELS_PER_TIER) + 1)

/**
 * Fills the player's tier into an id. Rewards that stay the same over many levels name their gear with stars: "EB*00"
 * is a piece of his tier, and "**" is a tier in two digits.
 */
export const fillTier = (name: string, level: number): string =>
  name.includes('*')
    ? name.replace(/\*+/g, stars => String(gearTier(level)).padStart(stars.length, '0'))
    : name
