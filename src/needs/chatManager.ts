// Calls that the room `social` fills in; see `src/engine/needs.ts`.
import type { MsgType } from '../config/enums'
import { need } from '../engine/needs'

/** A line of the chat. Those of the game itself belong to no channel. */
export interface ChatLine {
  readonly type?: number | string | undefined
  readonly msg: string
}

export const chatManager = need('social', {
  /** The latest lines of all channels, the oldest first. */
  allDatas: (): readonly ChatLine[] => [],
  /** A line in rich text, as the chat shows it. */
  parseChatData: (_line: ChatLine): string => '',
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
