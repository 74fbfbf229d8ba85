import { rows } from '../rows'
import { floors } from '../trial'
import { pkmodes } from './MapCfg'

export default rows(
  'MapCfg',
  floors.map(({ map, index, ground }) => {
    const { res, music, enter, hunts } = ground.places
    const [enterX, enterY] = enter
    return {
      id: map,
      name: `天关·第${index}层`,
      resId: res,
      music,
      pkmodes,
      enterX,
      enterY,
      isSpecial: 1,
      isByCall: 1,
      canfly: 0,
      canFlyOut: 0,
      useRandomFu: 1,
      hideActiveBtn: 1,
      trackPanel: 'TianguanTrack',
      allMapGuaji: 1,
      index: 400 + index,
      hangupPoints: hunts.slice(0, 1).map(([x, y]) => [x, y] as const),
    } as const
  }),
)
