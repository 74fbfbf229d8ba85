// Calls that the room `social` fills in; see `src/engine/needs.ts`.
import type { MsgType } from '../config/enums'
import { need } from '../engine/needs'

/** A line of the chat. Lines of the game itself have no channel. */
export interface ChatLine {
  readonly type?: number | string | undefined
  readonly msg: string
}

/** The chat. */
export const chatManager = need('social', {
  /** The latest lines of all channels, the oldest first. */
  allDatas: (): readonly ChatLine[] => [],
  /** Converts a line to rich text, as the chat shows it. */
  parseChatData: (_line: ChatLine): string => '',
  /** Adds a line to the player's own chat. */
  addChatMsg: (_line: {
    text: string
    /** The text without the link. */
    text1: string
    /** The places of the screen where the game shows the text. */
    pos: readonly MsgType[]
    /** The channel. */
    type: number
    /** The row of `TvMsgCfg` with the text. */
    id: string
  }): void => {},
})
