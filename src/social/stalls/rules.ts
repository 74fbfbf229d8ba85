/** Characters of a stall's name. */
export const LONGEST_NAME = 8
