// Runs in the browser page that paints the pictures of the login screens, and is called by `draw.ts`.
import { createContext } from '../maps/studio/createContext'
import { Ground } from '../maps/studio/Ground'
import { growth } from '../maps/studio/growth'
import { lampsOf } from '../maps/studio/lamps'
import { Painter } from '../maps/studio/Painter'
import { clouds } from './clouds'
import { dawn } from './grade'
import { vista } from './plan'
import { title } from './title'

/** The land is painted in upright strips, since it is too large for one canvas. */
const STRIPS = 3
/** Opacity is rounded to a multiple of this; 255 is one, too. */
const STEP = 8.5
/** Pixels painted beyond each side of a strip, since mist and light reach over its edges. */
const MARGIN = 160

interface View {
  /** The part of the land, in its own pixels, and the size of each in the picture. */
  x: number
  y: number
  width: number
  height: number
  scale: number
}

/** A part of the land, seen from a distance. */
function land({ x, y, width, height, scale }: View): CanvasRenderingContext2D {
  const ground = new Ground(vista)
  const things = [...vista.things, ...growth(ground)]
  const strip = width / STRIPS
  const painter = new Painter(ground, things, lampsOf(vista.things, ground), strip + 2 * MARGIN, height)
  const picture = createContext(Math.round(width * scale), Math.round(height * scale))
  for (let left = 0; left < width; left += strip) {
    painter.paint(x + left - MARGIN, y)
    picture.drawImage(
      painter.canvas,
      MARGIN,
      0,
      strip,
      height,
      left * scale,
      0,
      strip * scale,
      picture.canvas.height,
    )
  }
  return picture
}

/** Rounds the opacity of all pixels. Nobody sees it, and the file becomes half as large. */
function roundOpacity(picture: CanvasRenderingContext2D): void {
  const { width, height } = picture.canvas
  const image = picture.getImageData(0, 0, width, height)
  for (let i = 3; i < image.data.length; i += 4)
    image.data[i] = Math.round((image.data[i] ?? 0) / STEP) * STEP
  picture.putImageData(image, 0, 0)
}

/** A picture to paint; `quality` is that of its file, from 0 to 1. */
type Shot = { quality: number } & (
  | { kind: 'land'; view: View }
  | { kind: 'clouds' | 'title'; size: readonly [width: number, height: number] }
)

function paint(shot: Shot): CanvasRenderingContext2D {
  if (shot.kind === 'land') {
    const picture = land(shot.view)
    dawn(picture)
    return picture
  }
  const picture = createContext(...shot.size)
  if (shot.kind === 'clouds') clouds(picture)
  else title(picture)
  roundOpacity(picture)
  return picture
}

/** Paints a picture and returns it as a data URL. */
export const shoot = (shot: Shot): string => paint(shot).canvas.toDataURL('image/webp', shot.quality)
