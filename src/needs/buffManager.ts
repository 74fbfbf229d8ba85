// Calls that the room `combat` fills in; see `src/engine/needs.ts`.
import type { BufferBuilder, UpdateBuffResp } from '../../protocol/codec'
import { need } from '../engine/needs'

/** The temporary states (buffs) of figures. */
export const buffManager = need('combat', {
  /** Replaces all states of a figure. */
  initBuff: (_id: string, _buffers: readonly BufferBuilder[]): void => {},
  /** Stores added, changed and ended states. */
  updateBuff: (_message: UpdateBuffResp): void => {},
  /** The factor by which the player's pill multiplies experience; 0 if none is active. */
  getJingyandanBeishu: (): number => 0,
  /** Whether a figure has a state. */
  hasBuff: (_id: string, _buff: string): boolean => false,
})
