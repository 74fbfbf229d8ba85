import { Component } from '../../engine/Component'
import { createCanvas } from '../../engine/createCanvas'
import type { Sheet } from '../../engine/Skin'

/** Draws a soft spot, with its colours from the middle outwards. */
function draw(key: string, width: number, height: number, colors: readonly [number, string][]): Sheet {
  const [image, pen] = createCanvas(width, height)
  const spot = pen.createRadialGradient(0, 0, 0, 0, 0, width / 2)
  for (const [position, color] of colors) spot.addColorStop(position, color)
  pen.translate(width / 2, height / 2)
  pen.scale(1, height / width)
  pen.fillStyle = spot
  pen.fillRect(-width / 2, -width / 2, width, width)
  return { key, width, height, image }
}

// all figures share one picture of each
let dark: Sheet | undefined
let light: Sheet | undefined

/** The shadow at a figure's feet. */
export class Shadow extends Component {
  static override readonly className: string = 'Shadow'

  redraw(): void {
    if (!this.node.skin) return
    dark ??= draw('shadow', 84, 38, [
      [0, '#000a'],
      [0.6, '#0008'],
      [0.8, '#0003'],
      [1, '#0000'],
    ])
    this.node.skin.showFrame(dark)
  }
}

/** A glow behind the player while a tree covers him: without it his robe hardly stands out from the leaves. */
export class Shine extends Component {
  static override readonly className: string = 'Shine'

  redraw(): void {
    if (!this.node.skin) return
    light ??= draw('shine', 130, 170, [
      [0, '#fffbe6'],
      [0.6, '#fff6d0e0'],
      [1, '#fff6d000'],
    ])
    this.node.skin.showFrame(light)
  }
}
