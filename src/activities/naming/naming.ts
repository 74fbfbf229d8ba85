/** The activity in which the server's name is won. */
export const NAMING = 'kf_guanming'

/** The server tells amounts in cents. */
export const yuan = (cents: number): string => `${cents / 100}元`
