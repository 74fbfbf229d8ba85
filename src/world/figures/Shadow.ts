import { Component } from '../../engine/Component'
import type { Sheet } from '../../engine/Skin'

const [WIDTH, HEIGHT] = [84, 38]

let sheet: Sheet | null = null

/** One soft spot for all. */
function draw(): Sheet {
  const image = document.createElement('canvas')
  image.width = WIDTH
  image.height = HEIGHT
  const pen = image.getContext('2d')
  if (!pen) throw new Error('no canvas to draw on')
  const spot = pen.createRadialGradient(0, 0, 0, 0, 0, WIDTH / 2)
  spot.addColorStop(0, '#000a')
  spot.addColorStop(0.6, '#0008')
  spot.addColorStop(0.8, '#0003')
  spot.addColorStop(1, '#0000')
  pen.translate(WIDTH / 2, HEIGHT / 2)
  pen.scale(1, HEIGHT / WIDTH)
  pen.fillStyle = spot
  pen.fillRect(-WIDTH / 2, -WIDTH / 2, WIDTH, WIDTH)
  return { key: 'shadow', width: WIDTH, height: HEIGHT, image }
}

/** What keeps a figure on the ground. */
export class Shadow extends Component {
  static override readonly className: string = 'Shadow'

  redraw(): void {
    if (!this.node.skin) return
    sheet ??= draw()
    this.node.skin.showFrame(sheet, null)
  }
}
