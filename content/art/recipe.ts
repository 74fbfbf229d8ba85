// What a script of a group hands to make.ts: everything that is drawn for one model, and how.
import type { Canvas, Uniforms } from './studio/easel'

export interface Move {
  frames: number
  /** What the shader is told at a time from 0 to 1; `uDir` may turn the figure away from its direction. */
  at: (t: number, dir: number) => Uniforms
  /** The last frame leads back to the first; else the last frame is the end of the move. */
  loop?: boolean
}

export interface Recipe {
  /** By this, by its id or by its group it is asked for on the command line. */
  name: string
  id: string
  layer: 'cloth' | 'weapon' | 'wing' | 'hat' | 'shield' | 'effect'
  /** Pixels from the feet to the top of the head. */
  height: number
  canvas: Canvas
  moves: Record<number, Move>
  /** Facing: all eight (three of them mirrored), or a single picture from the front. */
  turns: boolean
  frameTime?: number
  glow?: boolean
  /** An effect drawn heading to the right, which skills turn to where it goes. */
  heads?: boolean
  quality?: number
}

/** The times of a move's frames, from 0 to 1. */
export const times = ({ frames, loop }: Move) =>
  Array.from({ length: frames }, (_, i) => (loop || frames === 1 ? i / frames : i / (frames - 1)))
