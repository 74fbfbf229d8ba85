// The picture of a whole map in a window, and the cells it shows. Pictures count from their middle, x to the right
// and y upward; a cell stands where its upper left corner is.
import type { Point } from '../figures/CritterUtils'

export interface Size {
  width: number
  height: number
}

/** How much larger a picture is shown that fills the height of an area, or its width where that is less. */
export function fitScale(picture: Size, area: Size): number {
  const scale = area.height / picture.height
  return picture.width * scale > area.width ? area.width / picture.width : scale
}

/** `cells`: columns and rows of the map. */
export function mapPosToMini(x: number, y: number, { width, height }: Size, cells: Size): Point {
  return {
    x: (width / cells.width) * x - width / 2,
    y: height - (height / cells.height) * y - height / 2,
  }
}

export function miniPosToMap(x: number, y: number, { width, height }: Size, cells: Size): Point {
  return {
    x: Math.floor(((x + width / 2) * cells.width) / width),
    y: Math.floor(cells.height - ((y + height / 2) * cells.height) / height),
  }
}
