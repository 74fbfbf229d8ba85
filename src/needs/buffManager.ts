// Calls that the room `combat` fills in; see `src/engine/needs.ts`.
import type { BufferBuilder, UpdateBuffResp } from '../../protocol/codec'
import { need } from '../engine/needs'

export const buffManager = need('combat', {
  /** All states of a figure who has come into sight. */
  initBuff: (_id: string, _buffers: readonly BufferBuilder[]): void => {},
  /** States that have come, changed or gone. */
  updateBuff: (_message: UpdateBuffResp): void => {},
  /** By how much the player's pill multiplies experience; 0 without one. */
  getJingyandanBeishu: (): number => 0,
  /** A figure is in that state. */
  hasBuff: (_id: string, _buff: string): boolean => false,
})
