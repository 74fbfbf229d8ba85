// What a drawn figure or effect is made of: sheets of frames, cut and placed. The same data is drawn on the
// map and in windows.
import type { Sheet } from './Skin'

/**
 * One picture: where it lies in its sheet, and where the top-left corner of what is drawn stands from the
 * figure's feet (y down).
 */
export interface Frame {
  x: number
  y: number
  w: number
  h: number
  dx: number
  dy: number
  /** Drawn mirrored left to right: figures facing left reuse the pictures of those facing right. */
  flip?: boolean
  /** How many times as large as it lies there it is drawn. */
  zoom?: number
}

/** Among the actions: how one looks before one's own pictures have come, one small picture for each direction. */
export const GLIMPSE = -1

const wholes = new WeakMap<Sheet, Frame>()

/** The frame of a picture that is shown whole, with its middle on the node. */
export function wholeOf(sheet: Sheet): Frame {
  let whole = wholes.get(sheet)
  if (!whole) {
    const { width: w, height: h } = sheet
    whole = { x: 0, y: 0, w, h, dx: -w / 2, dy: -h / 2 }
    wholes.set(sheet, whole)
  }
  return whole
}

/** One action of a model. */
export interface ActionFrames {
  /** Name of the sheet's image beside the model's data, without extension. */
  sheet: string
  /** Frames by direction, 0 (up) to 7 clockwise; effects have one direction. */
  dirs: Frame[][]
}

/** One layer of a figure (a robe, a weapon, a wing, a monster) or one effect. */
export interface ModelFrames {
  id: string
  /** Pixels from the feet to the top of the head; name plates stand above it. */
  height: number
  /** Frames by action number; an action that is missing looks like another, in the end like action 0. */
  actions: Record<number, ActionFrames>
  /** Effects: milliseconds a frame is shown. */
  frameTime?: number
  /** Effects: drawn with added light instead of plainly. */
  glow?: boolean
  /**
   * Effects: drawn around their place heading to the right, and turned by skills to where they go. On a figure
   * that place is its chest.
   */
  turns?: boolean
}

export type LayerName = 'cloth' | 'weapon' | 'wing' | 'hat' | 'shield'

/** Which layer of a figure is drawn over which, from back to front, by action number and direction. */
export type LayerOrder = Record<number, Record<number, LayerName[]>>
