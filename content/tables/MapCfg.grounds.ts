import { grounds, kindAt, levelOf, tierOf } from '../grounds'
import { regionOf } from '../lairs'
import { rows } from '../rows'
import { pkmodes } from './MapCfg'

export default rows(
  'MapCfg',
  grounds.map(ground => {
    const { map, name, places } = ground
    const [enterX, enterY] = places.enter
    return {
      id: map,
      name,
      resId: places.res,
      music: places.music,
      pkmodes,
      enterX,
      enterY,
      transferId: `t${map.slice(1)}`,
      canfly: 1,
      canFlyOut: 1,
      hideActiveBtn: 1,
      // who doesn't choose where to hunt while away goes to the hardest that is open
      index: 100 - tierOf(ground),
      monsterTypes: [regionOf(ground)],
      gotoMap: '1',
      allMapGuaji: 1,
      allMapHangup: 1,
      hangupPoints: places.hunts.map(([x, y]) => [x, y] as const),
      hangupLevels: places.hunts.map((_, hunt) => levelOf(ground, kindAt(ground, hunt))),
    } as const
  }),
)
