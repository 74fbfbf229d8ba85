// Calls that the room `platform` fills in; see `src/engine/needs.ts`.
import type { SDK_COMMIT_USERINFO_NODE } from '../config/enums'
import { need } from '../engine/needs'

/** The running edition. */
export const pfManger = need('platform', {
  /** A developer's edition, which has no channel. */
  isDebugPlat: (): boolean => false,
  /** On some editions players step faster. */
  isDrovan: (): boolean => false,
  /** The remote files come from a server that only developers use. */
  isTestRoot: (): boolean => false,
  /** On one edition the shell's two landscape directions mean the opposite. */
  isRotationSwapped: (): boolean => false,
  /** Tells the channel of a moment in the player's life. */
  sendActionNode: (_moment: SDK_COMMIT_USERINFO_NODE): void => {},
})
