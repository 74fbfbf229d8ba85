// The maps of the dens: palaces (天罡), the mountain of the holy beasts (圣兽山), lands of Pangu (盘古) and thrones (主宰殿).
import { dens } from '../bosses/dens'
import { rows } from '../rows'
import { places } from '../world/places'
import { instance } from './MapCfg'

export default rows(
  'MapCfg',
  dens.map((den, i) =>
    instance(places[den.picture], den, {
      isShared: 1,
      ...(den.isCross && { iscross: 1 }),
      trackPanel: 'ShengShouTrack',
      index: 370 + i,
      // automatic fighters go from one boss to the next
      allMapGuaji: 1,
      hangupPoints: den.holders.map(({ at }) => at),
    }),
  ),
)
