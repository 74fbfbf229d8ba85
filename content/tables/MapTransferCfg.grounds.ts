// The gates between hunting grounds: each ground has one to the ground before it, and most have one to the next.
import type { MapTransferRow } from '../../src/world/tables'
import { grounds } from '../grounds'
import { rows } from '../rows'

const gate = (
  mapId: string,
  targetId: string,
  [currX, currY]: readonly [number, number],
): MapTransferRow => ({
  id: `g${mapId.slice(1)}_${targetId.slice(1)}`,
  mapId,
  targetId,
  currX,
  currY,
  type: 0,
  isShowName: 1,
})

export default rows(
  'MapTransferCfg',
  { references: { mapId: 'MapCfg', targetId: 'MapCfg' } },
  grounds.flatMap(({ map, back, places }, i) => {
    // the first gate of a ground leads back, the second one leads on
    const [wayBack] = places.gates
    const wayHere = grounds[i - 1]?.places.gates[1]
    return [...(wayBack ? [gate(map, back, wayBack)] : []), ...(wayHere ? [gate(back, map, wayHere)] : [])]
  }),
)
