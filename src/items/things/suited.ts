// Which items suit a player: those for his profession, and gear of his tier. There is a tier for every ten levels, with
// ids of its own: "EB700" is of the seventh tier.
import { EVERY_JOB, type JOB } from '../../config/enums'

/** Whether an item is for the profession, or for all. */
export const suitsJob = ({ needJob = EVERY_JOB }: { needJob?: number }, job: JOB): boolean =>
  [EVERY_JOB, job].includes(needJob)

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
