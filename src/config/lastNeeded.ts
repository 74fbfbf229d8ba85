/**
 * The last of the rooms (folders of `src/`) that the client needs to start. The others, and their tables, are loaded
 * when the player is in the world.
 */
export const LAST_INITIAL_ROOM = 'hud'
