// The map of the bonfire in the desert (大漠篝火).
import { bonfire, hearth } from '../pvp/bonfire'
import { rows } from '../rows'
import { instance } from './MapCfg'

export default rows('MapCfg', [
  // the music of the city, since nobody fights here
  instance({ ...bonfire, music: ['city'] }, bonfire, {
    isShared: 1,
    isContest: 1,
    trackPanel: bonfire.track,
    // automatic fighters, who find no enemy, stand near the fire
    hangupPoints: [[hearth.at[0], hearth.at[1] + 3]],
    index: 490,
  }),
])
