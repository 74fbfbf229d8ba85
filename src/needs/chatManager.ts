import type { MsgType } from '../config/enums'
import { need } from '../engine/needs'

export const chatManager = need('social', {
  /** Writes a line into the player's own chat. */
  addChatMsg: (_line: {
    text: string
    /** The same without the link. */
    text1: string
    pos: readonly MsgType[]
    type: number
    id: string
  }): void => {},
})
