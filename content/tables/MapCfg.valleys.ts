import { regions } from '../lairs'
import { places } from '../places'
import { rows } from '../rows'
import { pkmodes } from './MapCfg'

export default rows(
  'MapCfg',
  regions.map(({ valley: { map, name, picture } }, i) => {
    const { res, music, enter, hunts } = places[picture]
    return {
      id: map,
      name,
      resId: res,
      music,
      pkmodes,
      enterX: enter[0],
      enterY: enter[1],
      transferId: `t${map.slice(1)}`,
      canfly: 1,
      canFlyOut: 1,
      hideActiveBtn: 1,
      index: 200 + i,
      monsterTypes: [4],
      gotoMap: '1',
      hangupPoints: hunts.map(([x, y]) => [x, y] as const),
    } as const
  }),
)
