// Runs in the browser page that draws the maps; `content/maps/draw.ts` tells it what.
import type { MapPlan } from '../plan'
import { plans } from '../plans'
import { Ground } from './Ground'
import { growth } from './growth'
import { lampsOf } from './lamps'
import { Painter } from './Painter'

let painter: Painter | null = null
let plan: MapPlan | null = null
let small: CanvasRenderingContext2D | null = null

/** Map pixels to one of the small picture. */
const SMALL = 8

function context(width: number, height: number): CanvasRenderingContext2D {
  const found = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')
  if (!found) throw new Error('The browser offers no canvas')
  found.imageSmoothingQuality = 'high'
  return found
}

const bytes = (picture: CanvasRenderingContext2D, type: string, quality: number) =>
  picture.canvas.toDataURL(type, quality).split(',')[1] ?? ''

export function open(id: string, width: number, height: number): { width: number; height: number } {
  const found = plans.find(p => p.id === id)
  if (!found) throw new Error(`There is no map ${id}`)
  plan = found
  const ground = new Ground(plan)
  const things = [...plan.things, ...growth(ground)]
  painter = new Painter(ground, things, lampsOf(plan.things, ground), width, height)
  const size = { width: plan.cols * 50, height: plan.rows * 34 }
  small = context(Math.ceil(size.width / SMALL), Math.ceil(size.height / SMALL))
  return size
}

/** Paints a part of the map and cuts it into tiles, row by row. */
export function tiles(
  x: number,
  y: number,
  [width, height]: readonly [number, number],
  type: string,
  quality: number,
  far = 1,
): string[] {
  if (!painter || !small) throw new Error('Open a map first')
  painter.paint(x, y, far)
  const { canvas } = painter
  small.drawImage(canvas, x / SMALL, y / SMALL, canvas.width / SMALL, canvas.height / SMALL)
  const cut: string[] = []
  for (let top = 0; top < canvas.height; top += height)
    for (let left = 0; left < canvas.width; left += width) {
      const part = context(width, height)
      part.drawImage(canvas, -left, -top)
      cut.push(bytes(part, type, quality))
    }
  return cut
}

export function smallPicture(type: string, quality: number): string {
  if (!small) throw new Error('Open a map first')
  return bytes(small, type, quality)
}
