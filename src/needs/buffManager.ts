import type { BufferBuilder, UpdateBuffResp } from '../../protocol/codec'
import { need } from '../engine/needs'

export const buffManager = need('combat', {
  initBuff: (_id: string, _buffers: readonly BufferBuilder[]): void => {},
  updateBuff: (_message: UpdateBuffResp): void => {},
  /** By how much the player's pill multiplies experience; 0 without one. */
  getJingyandanBeishu: (): number => 0,
  hasBuff: (_id: string, _buff: string): boolean => false,
})
