// Runs in the browser page that draws the maps, and is called by `content/maps/draw.ts`.
import { plans } from '../plans'
import { CELL, CELL_HEIGHT } from '../Terrain'
import { createContext } from './createContext'
import { Ground } from './Ground'
import { growth } from './growth'
import { lampsOf } from './lamps'
import { Painter } from './Painter'

let painter: Painter | null = null
/** The small picture of the whole map, to which each painted part is added. */
let small: CanvasRenderingContext2D | null = null

/** Map pixels for each pixel of the small picture. */
const SMALL = 8

/** The picture as an image file, base64. */
const encode = (picture: CanvasRenderingContext2D, type: string, quality: number) =>
  picture.canvas.toDataURL(type, quality).split(',')[1] ?? ''

/** Prepares a map for painting, on a canvas of that size; returns the size of the whole map. */
export function open(id: string, width: number, height: number): { width: number; height: number } {
  const plan = plans.find(candidate => candidate.id === id)
  if (!plan) throw new Error(`There is no map ${id}`)
  const ground = new Ground(plan)
  const things = [...plan.things, ...growth(ground)]
  painter = new Painter(ground, things, lampsOf(plan.things, ground), width, height)
  const size = { width: plan.cols * CELL, height: plan.rows * CELL_HEIGHT }
  small = createContext(Math.ceil(size.width / SMALL), Math.ceil(size.height / SMALL))
  return size
}

interface Part {
  /** Upper left corner of the part, in pixels of the map's picture. */
  x: number
  y: number
  /** Size of a tile. */
  width: number
  height: number
  /** Format and quality of the image files. */
  type: string
  quality: number
  /** How many times further away the camera is than usual. Only previews use it: they need no small picture. */
  far?: number
}

/** Paints a part of the map as large as the canvas, and cuts it into tiles, row by row. */
export function tiles({ x, y, width, height, type, quality, far = 1 }: Part): string[] {
  if (!painter || !small) throw new Error('Open a map first')
  painter.paint(x, y, far)
  const { canvas } = painter
  small.drawImage(canvas, x / SMALL, y / SMALL, canvas.width / SMALL, canvas.height / SMALL)
  const cut: string[] = []
  for (let top = 0; top < canvas.height; top += height)
    for (let left = 0; left < canvas.width; left += width) {
      const part = createContext(width, height)
      part.drawImage(canvas, -left, -top)
      cut.push(encode(part, type, quality))
    }
  return cut
}

/** The small picture of the map, made of all parts that have been painted. */
export function smallPicture(type: string, quality: number): string {
  if (!small) throw new Error('Open a map first')
  return encode(small, type, quality)
}
