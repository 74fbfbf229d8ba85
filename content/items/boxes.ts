// Boxes that open as they are, and red packets with a recharge in them.

/** For members of a guild. */
export const GUILD_BOX = '325088'
export const LUCK_BOX = '312011'
/** How often in a life one may buy one, and open one. */
export const LUCKS = 5

/** What is in red packets, in yuan. */
export const recharges = [1, 5] as const
export const packetOf = (yuan: (typeof recharges)[number]): string => `28041${yuan}`
