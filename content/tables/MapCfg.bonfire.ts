import { bonfire, hearth } from '../pvp/bonfire'
import { rows } from '../rows'
import { instance } from './MapCfg'

export default rows('MapCfg', [
  // people sit together here
  instance({ ...bonfire, music: ['city'] }, bonfire, {
    isShared: 1,
    isContest: 1,
    trackPanel: bonfire.track,
    // nobody fights here; a player who tries stands in the warmth, a step before the flames
    hangupPoints: [[hearth.at[0], hearth.at[1] + 3]],
    index: 490,
  }),
])
