// Boxes that open at a tap, and red packets that hold a recharge.

/** A box for members of a guild (帮会). */
export const GUILD_BOX = '325088'
/** The lucky box (机缘宝匣), which the shop sells. */
export const LUCK_BOX = '312011'
/** How many lucky boxes a character may buy, and open, in all his life. */
export const LUCK_BOX_LIMIT = 5

/** The recharges that red packets hold, in yuan. */
export const recharges = [1, 5] as const
/** The item id of the red packet that holds so many yuan. */
export const packetOf = (yuan: (typeof recharges)[number]): string => `28041${yuan}`
