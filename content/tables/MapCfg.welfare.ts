// The maps of the welfare bosses (福利首领).
import { enterOf, squares } from '../bosses/welfare'
import { rows } from '../rows'
import { instance } from './MapCfg'

export default rows(
  'MapCfg',
  squares.map((square, i) =>
    instance({ ...square.place, enter: enterOf(square) }, square, {
      isShared: 1,
      trackPanel: 'FuLiBossTrack',
      index: 350 + i,
      allMapGuaji: 1,
      hangupPoints: [square.place.boss],
    }),
  ),
)
