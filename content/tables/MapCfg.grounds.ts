// The maps of the hunting grounds.
import { regionOf } from '../bosses/lairs'
import { grounds, kindAt, levelOf, tierOf } from '../grounds'
import { rows } from '../rows'
import { openLand } from './MapCfg'

export default rows(
  'MapCfg',
  grounds.map(ground => {
    const { places } = ground
    return openLand(places, ground, {
      // the highest open ground comes first, so players who choose nothing hunt there while they are away
      index: 100 - tierOf(ground),
      monsterTypes: [regionOf(ground)],
      gotoMap: '1',
      allMapGuaji: 1,
      allMapHangup: 1,
      hangupPoints: places.hunts.map(([x, y]) => [x, y]),
      hangupLevels: places.hunts.map((_, hunt) => levelOf(ground, kindAt(ground, hunt))),
    })
  }),
)
