import { bonfire, hearth } from '../bonfire'
import { rows } from '../rows'
import { pkmodes } from './MapCfg'

const [enterX, enterY] = bonfire.enter

export default rows('MapCfg', [
  {
    id: bonfire.map,
    name: bonfire.name,
    resId: bonfire.res,
    // people sit together here
    music: ['city'],
    pkmodes,
    enterX,
    enterY,
    isSpecial: 1,
    isShared: 1,
    isContest: 1,
    canfly: 0,
    canFlyOut: 0,
    useRandomFu: 1,
    hideActiveBtn: 1,
    trackPanel: bonfire.track,
    // nobody fights here; a player who tries stands in the warmth, a step before the flames
    hangupPoints: [[hearth.at[0], hearth.at[1] + 3]],
    index: 490,
  },
])
