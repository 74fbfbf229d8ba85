// Calls that the room `world` fills in; see `src/engine/needs.ts`.
import type { Frame } from '../engine/frames'
import { need } from '../engine/needs'
import type { Sheet } from '../engine/Skin'

/** An effect, ready to be drawn; `frameTime` is the duration of a frame in ms. */
export interface EffectFrames {
  sheet: Sheet
  frames: readonly Frame[]
  frameTime: number
  /** Whether its light is added to what is behind it. */
  glow: boolean
  /** Releases the sheet. */
  release(): void
}

/** The packed models of figures; `kind` is a `ModelType`. */
export const binManager = need('world', {
  /** Stores the models of a layer. */
  loadBinConfig: (_kind: number, _bytes: Uint8Array): void => {},
  /** Stores the order of layers by action and direction. */
  loadActionOrder: (_bytes: Uint8Array): void => {},
  /** Loads an effect; null if it doesn't exist. */
  load: (_effectId: number): Promise<EffectFrames | null> => Promise.resolve(null),
})
