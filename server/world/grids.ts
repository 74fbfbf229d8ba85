import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { readMapFile } from '../../content/maps/mapFile'
import { row } from '../../content/tables'
import { type Grid, openGrid } from './Grid'

const bundle = join(import.meta.dirname, '../../dist/res/BundleData')
/** The ground kinds from this one on block. */
const HINDER = 6
const grids = new Map<string, Grid>()

/** The ground of a map, from the very file that the client reads. Maps that look alike share it. */
export function gridOf(map: string): Grid {
  const resource = String(row('MapCfg', map)?.resId ?? '')
  let grid = grids.get(resource)
  if (!grid) grids.set(resource, (grid = read(resource)))
  return grid
}

function read(resource: string): Grid {
  const file = fileOf(`mapdata/${resource}`)
  if (!file) return openGrid()
  const { cellCols: cols, cellRows: rows, cells, areas } = readMapFile(readFileSync(join(bundle, file)))
  const isInside = (x: number, y: number) => x >= 0 && y >= 0 && x < cols && y < rows
  const cell = (x: number, y: number) => (isInside(x, y) ? (cells[y * cols + x] ?? 0) : 0)
  return {
    cols,
    rows,
    isBlocked: (x, y) => !isInside(x, y) || ((cell(x, y) >> 1) & 0x7f) >= HINDER,
    areaAt: (x, y) => cell(x, y) >> 8,
    mayFight: area => areas[area] ?? true,
  }
}

function fileOf(path: string): string | undefined {
  try {
    const index = JSON.parse(readFileSync(join(bundle, 'index.json'), 'utf8')) as {
      files: Record<string, string>
    }
    return index.files[path]
  } catch {
    return undefined
  }
}
