// Conversions between cells and the picture of a whole map. On the picture 0, 0 is the middle, with y upwards; a cell
// is at its upper left corner.
import type { Point } from '../figures/CritterUtils'

export interface Size {
  width: number
  height: number
}

/** The scale at which a picture fills an area without leaving it. */
export function fitScale(picture: Size, area: Size): number {
  const scale = area.height / picture.height
  return picture.width * scale > area.width ? area.width / picture.width : scale
}

/** The position of a cell on the picture. `cells` are the columns and rows of the map. */
export function mapPosToMini(x: number, y: number, { width, height }: Size, cells: Size): Point {
  return {
    x: (width / cells.width) * x - width / 2,
    y: height - (height / cells.height) * y - height / 2,
  }
}

/** The cell at a position of the picture. */
export function miniPosToMap(x: number, y: number, { width, height }: Size, cells: Size): Point {
  return {
    x: Math.floor(((x + width / 2) * cells.width) / width),
    y: Math.floor(cells.height - ((y + height / 2) * cells.height) / height),
  }
}
