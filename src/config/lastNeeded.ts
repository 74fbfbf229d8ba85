/** Who plays needs the rooms up to this one. The others come, with their tables, while the player is in the world already. */
export const LAST_NEEDED = 'hud'
