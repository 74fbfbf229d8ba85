import { gridOf } from './grid'
import { writeMapFile } from './mapFile'
import type { MapPlan } from './plan'

export const TILE = 512

/** The data file of a map. */
export function fileOf(plan: MapPlan): Uint8Array {
  return writeMapFile({
    imageWidth: plan.cols * 50,
    imageHeight: plan.rows * 34,
    tileWidth: TILE,
    tileHeight: TILE,
    cellCols: plan.cols,
    cellRows: plan.rows,
    cells: gridOf(plan),
    areas: Object.fromEntries(plan.areas.map(area => [area.id, area.fight])),
  })
}
