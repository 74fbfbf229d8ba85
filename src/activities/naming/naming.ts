/** The id of the contest for the server's name. */
export const NAMING = 'kf_guanming'

/** The text for an amount in cents. */
export const yuan = (cents: number): string => `${cents / 100}元`
