import { grounds } from '../grounds'
import { rows } from '../rows'
import { GATE } from './MapEffectCfg'

export default rows(
  'MapEffectCfg',
  { references: { mapId: 'MapCfg' } },
  grounds.flatMap(({ map, places }, i) =>
    // the last one has nothing to lead on to yet
    places.gates.slice(0, i + 1 < grounds.length ? 2 : 1).map(([x, y], gate) => ({
      id: `${map}_${gate}`,
      mapId: map,
      effPos: [`${x}`, `${y}`] as [string, string],
      effectId: GATE,
    })),
  ),
)
