import { rows } from '../rows'
import { contest, turtles } from '../turtles'
import { pkmodes } from './MapCfg'

const { places, track: trackPanel } = contest
const [enterX, enterY] = places.enter

export default rows('MapCfg', [
  {
    id: contest.map,
    name: contest.name,
    resId: places.res,
    music: places.music,
    pkmodes,
    enterX,
    enterY,
    trackPanel,
    index: 480,
    isSpecial: 1,
    isShared: 1,
    isArena: 1,
    iscross: 1,
    canfly: 0,
    useRandomFu: 1,
    hideActiveBtn: 1,
    // who fights by himself goes from one to the next
    allMapGuaji: 1,
    hangupPoints: turtles.map(({ at }) => at),
  },
])
