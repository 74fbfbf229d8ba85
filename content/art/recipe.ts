// The types of a recipe: how the pictures of one model are drawn. `make.ts` draws them.
import type { Canvas, Uniforms } from './studio/easel'

/** The direction of a figure that faces the viewer. Directions count clockwise from the back (0) to 7. */
export const FRONT = 4
/** Pixels from a player's feet to the top of his head. */
export const PLAYER_HEIGHT = 112

export interface Move {
  frames: number
  /** The shader's inputs at a time from 0 to 1. Their `uDir` may turn the figure away from its direction `dir`. */
  at: (t: number, dir: number) => Uniforms
  /** Whether the move repeats. Otherwise its last frame shows its end. */
  loop?: boolean
}

export interface Recipe {
  /** The name for the command line, where the id and the name of the group work, too. */
  name: string
  /** The model's id in the design tables. */
  id: string
  layer: 'cloth' | 'weapon' | 'wing' | 'hat' | 'shield' | 'effect'
  /** Pixels from the feet to the top of the head. */
  height: number
  canvas: Canvas
  /** The moves by the action (`ActionType`) for which the game plays them. Effects only have that of `Stand`. */
  moves: Record<number, Move>
  /** Whether it is drawn in all eight directions (three of them mirrored), or only from the front. */
  turns: boolean
  /** Milliseconds that each frame is shown. */
  frameTime?: number
  /** Whether the game adds its colours to those behind it, as for light. */
  glow?: boolean
  /** Whether it is an effect that is drawn pointing to the right, and that the game turns to its direction. */
  pointsRight?: boolean
  /** Quality of the picture file, up to 1; 0.72 by default. */
  quality?: number
}

/** The times of a move's frames, from 0 to 1. */
export const times = ({ frames, loop }: Pick<Move, 'frames' | 'loop'>) =>
  Array.from({ length: frames }, (_, i) => (loop || frames === 1 ? i / frames : i / (frames - 1)))
