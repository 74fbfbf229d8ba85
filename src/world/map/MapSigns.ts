import type { Node } from '../../engine/Node'
import { elementOf } from '../../engine/page/PageSkin'
import { buildPart } from '../../engine/page/prefabs'
import type { Sheet } from '../../engine/Skin'
import { onTouch } from '../../engine/touch'
import type { Point } from '../figures/CritterUtils'
import { MapLayer } from './MapLayer'
import { fitScale, mapPosToMini, miniPosToMap, type Size } from './miniMap'

/** The picture of the current map in a window, with signs on its cells. Signs have the same size on every picture. */
export class MapSigns {
  readonly node: Node
  #picture: Size = { width: 0, height: 0 }

  constructor(node: Node) {
    this.node = node
  }

  get #cells(): Size {
    const map = MapLayer.instance
    return { width: map?.getCellCols() ?? 0, height: map?.getCellRows() ?? 0 }
  }
  /** Whether the map has been loaded, so that signs can be placed. */
  get isReady(): boolean {
    return this.#cells.width > 0
  }

  /** Shows the picture, as large as the area allows. */
  show(picture: Sheet, area: Size): void {
    const { node } = this
    this.#picture = picture
    node.setSize(picture.width, picture.height)
    node.scale = fitScale(picture, area)
    node.skin?.showFrame(picture)
  }

  /** Moves a sign to a cell. `lift` is its height above the cell, in units of the window. */
  move(sign: Node, x: number, y: number, lift = 0): void {
    const position = mapPosToMini(x, y, this.#picture, this.#cells)
    const { scale } = this.node
    sign.scale = 1 / scale
    sign.setPosition(position.x, position.y + lift / scale)
  }

  /** Adds a copy of a template on a cell. It is hidden if the template is. */
  copy(template: Node, x: number, y: number, lift = 0): Node {
    const sign = this.node.addChild(buildPart(elementOf(template)))
    this.move(sign, x, y, lift)
    return sign
  }
  /** Adds a visible copy of a template on a cell. */
  put(template: Node, x: number, y: number, lift = 0): Node {
    const sign = this.copy(template, x, y, lift)
    sign.active = true
    return sign
  }

  /** Handles taps on a sign, which would otherwise count for the cell below it. */
  onTap(sign: Node, go: () => void): void {
    onTouch(sign, 'touch-end', touch => {
      touch.stop()
      if (!touch.moved) go()
    })
  }

  /** The cell at a point of the screen; null outside of the picture. */
  cellAt(screenX: number, screenY: number): Point | null {
    const { width, height } = this.#picture
    const position = this.node.fromScreen(screenX, screenY)
    if (!this.isReady || Math.abs(position.x) >= width / 2 || Math.abs(position.y) >= height / 2) return null
    return miniPosToMap(position.x, position.y, this.#picture, this.#cells)
  }
}
