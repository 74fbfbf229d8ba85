import { type Den, peaks } from '../bosses/dens'
import { rows } from '../rows'
import { places } from '../world/places'

const gate = ({ map, picture }: Den, which: number, to: Den) => {
  const [currX = 0, currY = 0] = places[picture].gates[which] ?? []
  const id = `g${map.slice(1)}_${to.map.slice(1)}`
  return { id, mapId: map, targetId: to.map, currX, currY, type: 0, isShowName: 1 as const }
}

// Up the mountain, and down again.
export default rows(
  'MapTransferCfg',
  { references: { mapId: 'MapCfg', targetId: 'MapCfg' } },
  peaks.slice(1).flatMap((upper, i) => {
    const lower = peaks[i]
    return lower ? [gate(lower, 1, upper), gate(upper, 0, lower)] : []
  }),
)
