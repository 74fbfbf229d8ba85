import type { JuBaoResponse } from '../../protocol/codec'
import { need } from '../engine/needs'

export const juBaoPenManager = need('shop', {
  /** What the treasure bowl holds. */
  setJubaoData: (_bowl: JuBaoResponse | null): void => {},
})
