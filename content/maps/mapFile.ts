// Writes the binary data file of a map. `readMapFile` describes its format.
import type { MapFile } from '../../src/world/map/mapFile'

/** The bytes where the sizes of the map, the number of runs, and the runs themselves begin. */
const SIZES = 7
const RUN_COUNT = 24
const RUNS = 28
/** The count of a run is one byte. */
const LONGEST_RUN = 255

/** The map's data file as the client reads it: little-endian, the cells as runs of (value, count). */
export function writeMapFile(map: MapFile): Uint8Array {
  const runs = runsOf(map.cells)
  const areas = Object.entries(map.areas)
  const bytes = new Uint8Array(RUNS + runs.length * 3 + 2 + areas.length * 2)
  const view = new DataView(bytes.buffer)
  const sizes = [map.imageWidth, map.imageHeight, map.tileWidth, map.tileHeight, map.cellCols, map.cellRows]
  for (const [i, size] of sizes.entries()) view.setUint16(SIZES + i * 2, size, true)
  // each run counts twice, for its value and its count
  view.setInt32(RUN_COUNT, runs.length * 2, true)

  let offset = RUNS
  for (const [value, count] of runs) {
    view.setUint16(offset, value, true)
    view.setUint8(offset + 2, count)
    offset += 3
  }
  view.setInt16(offset, areas.length, true)
  offset += 2
  for (const [area, mayFight] of areas) {
    view.setUint8(offset, Number(area))
    view.setUint8(offset + 1, mayFight ? 1 : 0)
    offset += 2
  }
  return bytes
}

/** The cells as runs of equal values. */
function runsOf(cells: Uint16Array): [value: number, count: number][] {
  const runs: [number, number][] = []
  let last: [number, number] | undefined
  for (const value of cells) {
    if (last && last[0] === value && last[1] < LONGEST_RUN) last[1]++
    else {
      last = [value, 1]
      runs.push(last)
    }
  }
  return runs
}
