import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { findRow } from '../../content/tables'
import { readMapFile } from '../../src/world/map/mapFile'
import type { Grid } from './Grid'

const bundle = join(import.meta.dirname, '../../dist/res/BundleData')
/** The lowest kind of ground that can't be walked on. */
const HINDER = 6
/** The number of the area that holds a map's gates. */
const GATES = 1
/** The ground of maps by resource; maps that look alike share one. */
export const grids = new Map<string, Grid>()

/** The ground of a map, read from the same file as the client's. */
export function gridOf(map: string): Grid {
  const resource = String(findRow('MapCfg', map)?.resId ?? '')
  let grid = grids.get(resource)
  if (!grid) grids.set(resource, (grid = read(resource)))
  return grid
}

function read(resource: string): Grid {
  const index = JSON.parse(readFileSync(join(bundle, 'index.json'), 'utf8')) as {
    files: Record<string, string>
  }
  const file = index.files[`mapdata/${resource}`]
  if (!file) throw new Error(`the content has no map ${resource}`)
  return gridFrom(readFileSync(join(bundle, file)))
}

/** Reads a map file. A cell's value has the kind of ground in bits 1 to 7, and the number of its area above them. */
export function gridFrom(file: Uint8Array): Grid {
  const { cellCols: cols, cellRows: rows, cells, areas } = readMapFile(file)
  const isInside = (x: number, y: number) => x >= 0 && y >= 0 && x < cols && y < rows
  const cell = (x: number, y: number) => (isInside(x, y) ? (cells[y * cols + x] ?? 0) : 0)
  return {
    cols,
    rows,
    isBlocked: (x, y) => !isInside(x, y) || ((cell(x, y) >> 1) & 0x7f) >= HINDER,
    isSafe: (x, y) => areas[cell(x, y) >> 8] === false,
    isGate: (x, y) => cell(x, y) >> 8 === GATES,
  }
}
