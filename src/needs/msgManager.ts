// Calls that the room `ui` fills in; see `src/engine/needs.ts`.
import type { MsgType } from '../config/enums'
import { need } from '../engine/needs'

/** Messages for the player. */
export const msgManager = need('ui', {
  /** Shows the text of a result code of the server. */
  showErrorByCode: (_code: number, _params?: string[]): void => {},
  /** Shows a text of `ErrorCfg`. */
  showError: (_errorId: string, _params?: string[]): void => {},
  /** Shows a text at a place of the screen. */
  showMsg: (_text: string, _position: MsgType): void => {},
})
