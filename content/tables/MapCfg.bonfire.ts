// The map of the bonfire in the desert (大漠篝火).
import { bonfire, hearth } from '../pvp/bonfire'
import { rows } from '../rows'
import { instance } from './MapCfg'

const [x, y] = hearth.at
/** The cell three steps below the fire. */
const nearFire: [number, number] = [x, y + 3]

export default rows('MapCfg', [
  // the music of the city, since nobody fights here
  instance({ ...bonfire, music: ['city'] }, bonfire, {
    isShared: 1,
    isContest: 1,
    trackPanel: bonfire.track,
    // automatic fighters, who find no enemy, stand near the fire
    hangupPoints: [nearFire],
    index: 490,
  }),
])
