// How many points a piece of gear is worth when it is donated (装备捐献).

/** The first tier that is accepted: gear for players from level 30 on, as the text `donate_help` says. */
const FIRST_TIER = 4
/** The first two slots, weapon and clothes, are worth more. */
const MAIN_SLOTS = 2

/** The points are set so that ten ordinary pieces of the player's own tier reach 1000, the score for the reward. */
export function donation(tier: number, slot: number, quality: number): { donate?: number } {
  if (tier < FIRST_TIER) return {}
  return { donate: Math.round((70 + 4 * tier) * (slot < MAIN_SLOTS ? 1.5 : 1) * (1 + quality / 4)) }
}
