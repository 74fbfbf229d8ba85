// The lights of the gates on hunting grounds.
import { grounds } from '../grounds'
import { rows } from '../rows'
import { GATE } from './MapEffectCfg'

export default rows(
  'MapEffectCfg',
  { references: { mapId: 'MapCfg' } },
  grounds.flatMap(({ map, places }, i) =>
    // the last ground has only the gate that leads back
    places.gates.slice(0, i + 1 < grounds.length ? 2 : 1).map(([x, y], gate) => ({
      id: `${map}_${gate}`,
      mapId: map,
      effPos: [`${x}`, `${y}`] as [string, string],
      effectId: GATE,
    })),
  ),
)
