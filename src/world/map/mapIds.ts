/** The city where everybody begins. */
export const CITY = 'm1011'
/** The camp fire there, a row of `NpcCfg`. */
export const FIRE = 'm1091001'
/** Cells around it within which one sits there. */
export const SEATS = { x: 12, y: 10 }
/** The ranked fights of three against three. */
export const BATTLE_MAP = 'm84001'
/** The arenas of all servers: fifty together, one against one, ten against ten. */
export const ARENAS: readonly string[] = ['m25011', 'm26011', 'm27011']
