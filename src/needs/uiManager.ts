// Calls that the room `ui` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** The windows, by their `PANEL_ID`. */
export const uiManager = need('ui', {
  /** Whether the main scene exists, and with it the manager of the windows. */
  exists: (): boolean => false,
  /** Opens a window, or gives it new parameters. */
  showPanel: (_panel: string, _params?: unknown): void => {},
  /** Opens a window, or closes it if it is open. */
  showOrHidePanel: (_panel: string, _params?: unknown): void => {},
  /** Whether a window is open, or about to be. */
  checkPanelIsOpend: (_panel: string): boolean => false,
  /** Closes the front window, as the ESC key does. */
  closeEscPanel: (): void => {},
  /** Does what the back button of a browser or phone does: like the ESC key, but a question is closed first. */
  goBack: (): void => {},
})
