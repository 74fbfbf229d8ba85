// The rules of auctions, for client and server.

/** The auction house's share of a sale, in percent. */
export const TAX = 5
/** How many lots a player can sell at the same time. */
export const SHELF = 8
/** How many hours a lot is offered. */
export const HOURS = 24
/** The highest possible price. */
export const HIGHEST = 999_999_999

/** What the seller gets of a price after the fee in percent. */
export const incomeOf = (price: number, fee: number): number => price - Math.floor((price * fee) / 100)
