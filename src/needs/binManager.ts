// Calls that the room `world` fills in; see `src/engine/needs.ts`.
import type { Frame } from '../engine/frames'
import { need } from '../engine/needs'
import type { Sheet } from '../engine/Skin'

/** One effect, ready to be drawn: every frame for as long as `frameTime` says, in milliseconds. */
export interface EffectFrames {
  sheet: Sheet
  frames: readonly Frame[]
  frameTime: number
  /** It adds its light to what lies behind. */
  glow: boolean
  /** Gives the sheet back. */
  release(): void
}

/** Takes the packed looks of figures; `kind` is a `ModelType`. */
export const binManager = need('world', {
  /** The models of one layer. */
  loadBinConfig: (_kind: number, _bytes: Uint8Array): void => {},
  /** Which layer is drawn over which, by action and direction. */
  loadActionOrder: (_bytes: Uint8Array): void => {},
  /** Nothing for an effect that nobody has drawn. */
  load: (_effectId: number): Promise<EffectFrames | null> => Promise.resolve(null),
})
