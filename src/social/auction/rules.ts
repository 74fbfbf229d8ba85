// What client and server agree on about auctions.

/** The tax on what a lot brings, in percent. */
export const TAX = 5
/** The most lots of one seller at a time. */
export const SHELF = 8
export const HOURS = 24
export const HIGHEST = 999_999_999

/** What the seller has of a price, after the market's part. */
export const incomeOf = (price: number, fee: number): number => price - Math.floor((price * fee) / 100)
