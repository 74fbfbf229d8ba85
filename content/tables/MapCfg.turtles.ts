// The valley of the golden turtles (金龟秘谷), where servers compete.
import { contest, turtles } from '../pvp/turtles'
import { rows } from '../rows'
import { instance } from './MapCfg'

export default rows('MapCfg', [
  instance(contest.places, contest, {
    trackPanel: contest.track,
    index: 480,
    isShared: 1,
    isArena: 1,
    iscross: 1,
    // automatic fighters go from one turtle to the next
    allMapGuaji: 1,
    hangupPoints: turtles.map(({ at }) => at),
  }),
])
