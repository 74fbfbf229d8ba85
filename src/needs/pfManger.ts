// Calls that the room `platform` fills in; see `src/engine/needs.ts`.
import type { SDK_COMMIT_USERINFO_NODE } from '../config/enums'
import { need } from '../engine/needs'

/** The running edition of the game. */
export const pfManger = need('platform', {
  /** Whether it is an edition for developers, which has no channel. */
  isDebugPlat: (): boolean => false,
  /** Whether this is an edition of the channel Drovan, in which players walk faster, and some texts differ. */
  isDrovan: (): boolean => false,
  /** Whether files come from a server that only developers use. */
  isTestRoot: (): boolean => false,
  /** Whether the app reports the two landscape directions the wrong way round, as one edition does. */
  isRotationSwapped: (): boolean => false,
  /** Reports a moment of the player's life to the channel. */
  sendActionNode: (_moment: SDK_COMMIT_USERINFO_NODE): void => {},
})
