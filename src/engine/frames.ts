// The frames from which figures and effects are drawn: parts of a sheet, with their positions. The map and windows use
// the same data.
import type { Sheet } from './Skin'

/**
 * One picture: its rectangle on the sheet (x, y, w, h), and the position of its top-left corner relative to the
 * figure's feet (dx, dy; y down).
 */
export interface Frame {
  x: number
  y: number
  w: number
  h: number
  dx: number
  dy: number
  /** Whether it is drawn mirrored: figures facing left use the pictures of those facing right. */
  flip?: boolean
  /** The factor by which it is enlarged; 1 by default. */
  zoom?: number
}

/**
 * The action number of a figure's preview: one small picture for each direction, shown until its real pictures are
 * loaded.
 */
export const PREVIEW = -1

const wholeFrames = new WeakMap<Sheet, Frame>()

/** The frame of a whole sheet, centred on the node. */
export function wholeOf(sheet: Sheet): Frame {
  let whole = wholeFrames.get(sheet)
  if (!whole) {
    const { width: w, height: h } = sheet
    whole = { x: 0, y: 0, w, h, dx: -w / 2, dy: -h / 2 }
    wholeFrames.set(sheet, whole)
  }
  return whole
}

/** One action of a model. */
export interface ActionFrames {
  /** Name of the sheet's image, without extension. It is in the same folder as the model's data. */
  sheet: string
  /** Frames by direction, from 0 (up) clockwise to 7. Effects have only one direction. */
  dirs: Frame[][]
}

/** One layer of a figure (a robe, a weapon, a wing, a monster) or one effect. */
export interface ModelFrames {
  id: string
  /** Pixels from the feet to the top of the head. Name plates are shown above it. */
  height: number
  /** Frames by action number. A missing action is replaced by a similar one, and in the end by action 0. */
  actions: Record<number, ActionFrames>
  /** Effects only: ms for which each frame is shown. */
  frameTime?: number
  /** Effects only: whether the light is added to the background. */
  glow?: boolean
  /**
   * Effects only: whether the effect has a direction. It is drawn heading to the right around its origin, and skills
   * turn it towards their target. On a figure the origin is the chest.
   */
  turns?: boolean
}

export type LayerName = 'cloth' | 'weapon' | 'wing' | 'hat' | 'shield'

/** The layers of a figure from back to front, by action number and direction. */
export type LayerOrder = Record<number, Record<number, LayerName[]>>
