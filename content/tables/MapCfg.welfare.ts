import { rows } from '../rows'
import { enterOf, squares } from '../welfare'
import { pkmodes } from './MapCfg'

export default rows(
  'MapCfg',
  squares.map((square, i) => {
    const [enterX, enterY] = enterOf(square)
    const {
      map,
      name,
      place: { res, music, boss },
    } = square
    return {
      id: map,
      name,
      resId: res,
      music,
      pkmodes,
      enterX,
      enterY,
      isSpecial: 1,
      isShared: 1,
      canfly: 0,
      canFlyOut: 0,
      useRandomFu: 1,
      hideActiveBtn: 1,
      trackPanel: 'FuLiBossTrack',
      index: 350 + i,
      allMapGuaji: 1,
      hangupPoints: [boss],
    }
  }),
)
