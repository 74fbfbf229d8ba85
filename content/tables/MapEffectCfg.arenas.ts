// The lightnings of the storm that ends the battle of fifty (天罚), at every second place where players appear. They are
// only for show: the server strikes players who hide, wherever they are.
import { fiftyField, fiftyStarts } from '../pvp/arenas'
import { rows } from '../rows'

const LIGHTNING = 203

export default rows(
  'MapEffectCfg',
  { references: { mapId: 'MapCfg' } },
  fiftyStarts
    .filter((_, i) => i % 2 === 0)
    .map(([x, y], i) => ({
      id: `${fiftyField.map}_${i}`,
      mapId: fiftyField.map,
      effPos: [`${x}`, `${y}`] as [string, string],
      effectId: LIGHTNING,
    })),
)
