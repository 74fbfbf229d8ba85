/** The largest number of characters in the name of a stall. */
export const LONGEST_NAME = 8
