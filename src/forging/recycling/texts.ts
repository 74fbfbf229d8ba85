/** An amount of cents as a text in yuan. */
export const inYuan = (cents: number): string => `${(cents / 100).toFixed(1)}元`
