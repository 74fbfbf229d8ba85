import type { Node } from '../../engine/Node'
import { elementOf } from '../../engine/page/PageSkin'
import { buildPart } from '../../engine/page/prefabs'
import type { Sheet } from '../../engine/Skin'
import { onTouch } from '../../engine/touch'
import type { Point } from '../figures/CritterUtils'
import { MapLayer } from './MapLayer'
import { fitScale, mapPosToMini, miniPosToMap, type Size } from './miniMap'

/** The picture of the current map in a window, and the signs on its cells. They keep their size on every picture. */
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
  /** The map has loaded, so that cells have their places. */
  get isReady(): boolean {
    return this.#cells.width > 0
  }

  show(picture: Sheet, area: Size): void {
    const { node } = this
    this.#picture = picture
    node.setSize(picture.width, picture.height)
    node.scale = fitScale(picture, area)
    node.skin?.showFrame(picture)
  }

  /** `lift`: how much higher than the cell, in units of the window. */
  move(sign: Node, x: number, y: number, lift = 0): void {
    const at = mapPosToMini(x, y, this.#picture, this.#cells)
    const { scale } = this.node
    sign.scale = 1 / scale
    sign.setPosition(at.x, at.y + lift / scale)
  }

  /** A copy of a template, hidden as that is. */
  copy(template: Node, x: number, y: number, lift = 0): Node {
    const sign = this.node.addChild(buildPart(elementOf(template)))
    this.move(sign, x, y, lift)
    return sign
  }
  /** A copy in sight. */
  put(template: Node, x: number, y: number, lift = 0): Node {
    const sign = this.copy(template, x, y, lift)
    sign.active = true
    return sign
  }

  /** A tap on a sign means what it stands for, and not the cell under the finger. */
  onTap(sign: Node, go: () => void): void {
    onTouch(sign, 'touch-end', touch => {
      touch.stop()
      if (!touch.moved) go()
    })
  }

  /** The cell under a point of the screen, if the picture is there. */
  cellAt(screenX: number, screenY: number): Point | null {
    const { width, height } = this.#picture
    const at = this.node.fromScreen(screenX, screenY)
    if (!this.isReady || Math.abs(at.x) >= width / 2 || Math.abs(at.y) >= height / 2) return null
    return miniPosToMap(at.x, at.y, this.#picture, this.#cells)
  }
}
