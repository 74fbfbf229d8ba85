import { den, king, strongOnes } from '../guildHunts'
import { rows } from '../rows'
import { pkmodes } from './MapCfg'

const { map: id, name, places, track: trackPanel } = den
const [enterX, enterY] = places.enter

export default rows('MapCfg', [
  {
    id,
    name,
    resId: places.res,
    music: places.music,
    pkmodes,
    enterX,
    enterY,
    trackPanel,
    index: 320,
    isSpecial: 1,
    isShared: 1,
    isArena: 1,
    canfly: 0,
    canFlyOut: 0,
    useRandomFu: 1,
    hideActiveBtn: 1,
    // who fights by himself goes from one to the next
    allMapGuaji: 1,
    hangupPoints: [...strongOnes, king].map(({ at }) => at),
  },
])
