/** A map's data file, opened. `content/maps/mapFile.ts` writes it. */
export interface MapFile {
  imageWidth: number
  imageHeight: number
  tileWidth: number
  tileHeight: number
  cellCols: number
  cellRows: number
  /** One value a cell, row by row. */
  cells: Uint16Array
  /** Whether one may fight, by area. */
  areas: Record<number, boolean>
}

/** Numbers are little-endian; the values of the cells are run-length encoded. */
export function readMapFile(bytes: ArrayBuffer | Uint8Array): MapFile {
  const view =
    bytes instanceof ArrayBuffer
      ? new DataView(bytes)
      : new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)
  const uint16 = (at: number) => view.getUint16(at, true)
  const cellCols = uint16(15)
  const cellRows = uint16(17)
  const cells = new Uint16Array(cellCols * cellRows)

  const runs = view.getInt32(24, true)
  let at = 28
  let cell = 0
  // each record counts as two, so an odd number still has its last one
  for (let read = 0; read < runs; read += 2, at += 3) {
    const value = uint16(at)
    const end = Math.min(cell + view.getUint8(at + 2), cells.length)
    cells.fill(value, cell, end)
    cell = end
  }

  const areas: Record<number, boolean> = {}
  const count = view.getInt16(at, true)
  at += 2
  for (let i = 0; i < count; i++, at += 2) areas[view.getUint8(at)] = view.getUint8(at + 1) === 1

  return {
    imageWidth: uint16(7),
    imageHeight: uint16(9),
    tileWidth: uint16(11),
    tileHeight: uint16(13),
    cellCols,
    cellRows,
    cells,
    areas,
  }
}
