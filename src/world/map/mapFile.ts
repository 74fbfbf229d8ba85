/** The contents of a map's data file. `content/maps/mapFile.ts` writes it. */
export interface MapFile {
  imageWidth: number
  imageHeight: number
  tileWidth: number
  tileHeight: number
  cellCols: number
  cellRows: number
  /** One value per cell, row by row. */
  cells: Uint16Array
  /** Whether players may fight, by area. */
  areas: Record<number, boolean>
}

/**
 * Reads a map file. Its numbers are little-endian, and of two bytes if nothing else is said. From byte 7 on it has
 * the six sizes of `MapFile`, at byte 24 twice the number of runs (four bytes), and from byte 28 on the runs of equal
 * cells: their value, and how many they are (one byte). Then follow the number of areas, and for each area two bytes:
 * its number, and 1 if players may fight there.
 */
export function readMapFile(bytes: ArrayBuffer | Uint8Array): MapFile {
  const view =
    bytes instanceof ArrayBuffer
      ? new DataView(bytes)
      : new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)
  const uint16 = (position: number) => view.getUint16(position, true)
  const cellCols = uint16(15)
  const cellRows = uint16(17)
  const cells = new Uint16Array(cellCols * cellRows)

  // the number is twice that of the runs, since each consists of a value and a count
  const runs = Math.ceil(view.getInt32(24, true) / 2)
  let offset = 28
  let cell = 0
  for (let run = 0; run < runs; run++, offset += 3) {
    const value = uint16(offset)
    const end = Math.min(cell + view.getUint8(offset + 2), cells.length)
    cells.fill(value, cell, end)
    cell = end
  }

  const areas: Record<number, boolean> = {}
  const areaCount = view.getInt16(offset, true)
  offset += 2
  for (let i = 0; i < areaCount; i++, offset += 2)
    areas[view.getUint8(offset)] = view.getUint8(offset + 1) === 1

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
