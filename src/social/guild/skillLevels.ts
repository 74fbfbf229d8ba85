/** The player's level of each guild skill, by its id. */
export const skillLevels = new Map<string, number>()
