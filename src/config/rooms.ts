/**
 * The rooms (folders) of the client and the server, from the lowest up. Each may use those before it, but not those
 * after it.
 */
export const rooms = [
  'engine',
  'needs',
  'config',
  'core',
  'ui',
  'world',
  'platform',
  'items',
  'combat',
  'tasks',
  'hud',
  'activities',
  'shop',
  'bosses',
  'pvp',
  'cultivation',
  'forging',
  'character',
  'social',
  'events',
  'app',
]
