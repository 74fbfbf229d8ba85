/** The city where new characters begin. */
export const CITY = 'm1011'
/** The campfire in the city, a row of `NpcCfg`. */
export const FIRE = 'm1091001'
/** Columns and rows around the campfire within which players sit. */
export const SEATS = { x: 12, y: 10 }
/** The map of the ranked fights, three against three. */
export const BATTLE_MAP = 'm84001'
/** The cross-server arenas: the battle of fifty, one against one, and ten against ten. */
export const ARENAS: readonly string[] = ['m25011', 'm26011', 'm27011']
