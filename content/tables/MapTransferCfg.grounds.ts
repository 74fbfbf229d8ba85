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

// Each leads back to the one before, and that one on to it where its picture has a second gate.
export default rows(
  'MapTransferCfg',
  { references: { mapId: 'MapCfg', targetId: 'MapCfg' } },
  grounds.flatMap(({ map, back, places }, i) => {
    const [out] = places.gates
    const there = grounds[i - 1]?.places.gates[1]
    return [...(out ? [gate(map, back, out)] : []), ...(there ? [gate(back, map, there)] : [])]
  }),
)
