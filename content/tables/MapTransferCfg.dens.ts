// The gates on the mountain of the holy beasts (圣兽山), up and down.
import type { MapTransferRow } from '../../src/world/tables'
import { type Den, peaks } from '../bosses/dens'
import { rows } from '../rows'
import { places } from '../world/places'

// the indices of a map's two gates
const DOWN = 0
const UP = 1

/** The gate with this index, which leads from one map to another. */
const gate = ({ map, picture }: Den, index: number, to: Den): MapTransferRow => {
  const [currX = 0, currY = 0] = places[picture].gates[index] ?? []
  const id = `g${map.slice(1)}_${to.map.slice(1)}`
  return { id, mapId: map, targetId: to.map, currX, currY, type: 0, isShowName: 1 }
}

export default rows(
  'MapTransferCfg',
  { references: { mapId: 'MapCfg', targetId: 'MapCfg' } },
  peaks.slice(1).flatMap((upper, i) => {
    const lower = peaks[i]
    return lower ? [gate(lower, UP, upper), gate(upper, DOWN, lower)] : []
  }),
)
