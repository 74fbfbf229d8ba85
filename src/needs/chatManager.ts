import type { MsgType } from '../config/enums'
import { need } from '../engine/needs'

export const chatManager = need('social', {
  addChatMsg: (_line: {
    text: string
    /** The same without the link. */
    text1: string
    pos: readonly MsgType[]
    type: number
    id: string
  }): void => {},
})
