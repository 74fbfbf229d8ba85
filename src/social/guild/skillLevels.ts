/** How far the player has learned each of the guild's skills, by their ids. */
export const skillLevels = new Map<string, number>()
