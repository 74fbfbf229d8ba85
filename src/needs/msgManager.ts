// Calls that the room `ui` fills in; see `src/engine/needs.ts`.
import type { MsgType } from '../config/enums'
import { need } from '../engine/needs'

export const msgManager = need('ui', {
  /** Tells the text of a server's result code. */
  showErrorByCode: (_code: number, _params?: string[]): void => {},
  /** Tells a text of `ErrorCfg`. */
  showError: (_errorId: string, _params?: string[]): void => {},
  /** Tells a text, at a place of the screen. */
  showMsg: (_text: string, _position: MsgType): void => {},
})
