// The map of the guild's den (行会魔窟).
import { rows } from '../rows'
import { den, elites, king } from '../social/guildHunts'
import { instance } from './MapCfg'

export default rows('MapCfg', [
  instance(den.places, den, {
    trackPanel: den.track,
    index: 320,
    isShared: 1,
    isArena: 1,
    // automatic fighters go from one boss to the next
    allMapGuaji: 1,
    hangupPoints: [...elites, king].map(({ at }) => at),
  }),
])
