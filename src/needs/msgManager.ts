import type { MsgType } from '../config/enums'
import { need } from '../engine/needs'

export const msgManager = need('ui', {
  showErrorByCode: (_code: number, _params?: string[]): void => {},
  showError: (_errorId: string, _params?: string[]): void => {},
  showMsg: (_text: string, _position: MsgType): void => {},
})
