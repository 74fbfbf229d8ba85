// Calls that the room `ui` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

interface PopOptions {
  onCancel?: (() => void) | undefined
  /** The key under which the player can switch the question off. */
  check?: string
  okStr?: string
  cancelStr?: string
  buttonNum?: number
  showClose?: boolean
  /** Whether the second button has an effect too, so that closing the question must not press it. */
  isChoice?: boolean
}

/** Questions to the player. */
export const popManager = need('ui', {
  /** Asks the player, and calls `_sure` if he agrees, or at once if he has switched the question off. */
  openPop: (_text: string, _sure: () => void, _options?: PopOptions): void => {},
  /** Shows a message whose only button, "确定", restarts the game. It can't be closed in another way. */
  offerReload: (_text: string): void => {},
  /** Shows a message without a question. */
  tell: (_text: string): void => {},
})
