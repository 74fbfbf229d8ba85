/** Content of red packets, from cents. */
export const yuan = (cents: number): string => `${(cents / 100).toFixed(1)}元`
