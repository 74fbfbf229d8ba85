import type { Node } from '../../engine/Node'
import { DIR } from './CritterConst'

export interface Point {
  x: number
  y: number
}

const CELL_WIDTH = 50
const CELL_HEIGHT = 34

/** Conversions between cells, pixels and directions. In pixels the map's top left corner is 0, 0, and y is negative. */
export class CritterUtils {
  /** The step to the next cell, by `DIR`. */
  static readonly g_cell_step: readonly Readonly<Point>[] = [
    { x: 0, y: -1 },
    { x: 1, y: -1 },
    { x: 1, y: 0 },
    { x: 1, y: 1 },
    { x: 0, y: 1 },
    { x: -1, y: 1 },
    { x: -1, y: 0 },
    { x: -1, y: -1 },
  ]

  /** The middle of a cell in pixels. */
  static logicPos2PixesPos(x: number, y: number): Point {
    return { x: (x + 0.5) * CELL_WIDTH, y: -(y + 0.5) * CELL_HEIGHT }
  }

  static pixesPos2LogicPos(px: number, py: number): Point {
    return { x: CritterUtils.pixesPos2LogicPosX(px), y: CritterUtils.pixesPos2LogicPosY(py) }
  }
  static pixesPos2LogicPosX(px: number): number {
    return Math.floor(px / CELL_WIDTH)
  }
  static pixesPos2LogicPosY(py: number): number {
    return Math.floor(-py / CELL_HEIGHT)
  }

  /** The cell `n` steps away in a direction; with `sign` -1 in the opposite one. */
  static getOffsetPosByDir(cell: Readonly<Point>, dir: number, n = 1, sign = 1): Point {
    const step = CritterUtils.g_cell_step[dir] ?? { x: 0, y: 0 }
    return { x: cell.x + sign * n * step.x, y: cell.y + sign * n * step.y }
  }

  /** The number of steps from one cell to another. A diagonal step counts as one. */
  static stepsBetween(a: Readonly<Point>, b: Readonly<Point>): number {
    return Math.max(Math.abs(a.x - b.x), Math.abs(a.y - b.y))
  }

  /** The direction from one cell to another. */
  static getLogicPosDir(x0: number, y0: number, x1: number, y1: number): DIR {
    return nearest(x1 - x0, y0 - y1)
  }
  /** The direction from one point to another, in pixels. */
  static getPixesPosDir(px0: number, py0: number, px1: number, py1: number): DIR {
    return nearest(px1 - px0, py1 - py0)
  }

  /** Puts a node's children into the order in which they are drawn. */
  static setChildrenNodeSortByZIndex(node: Node): void {
    node.sortChildren()
  }
  /** Another name of `setChildrenNodeSortByZIndex`, for the parts of a figure. */
  static setChildrenNodeSortByZIndex2(node: Node): void {
    node.sortChildren()
  }

  static sortNodeByZIndex(a: { readonly node: Node }, b: { readonly node: Node }): number {
    return a.node.zIndex - b.node.zIndex
  }
}

/** The direction nearest to a vector whose y points up; without a vector, towards the viewer. */
function nearest(right: number, up: number): DIR {
  if (right === 0 && up === 0) return DIR.DIR_DOWN
  return (Math.round(Math.atan2(right, up) / (Math.PI / 4)) + 8) % 8
}
