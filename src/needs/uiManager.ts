// Calls that the room `ui` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** Panels are named by their `PANEL_ID` member. */
export const uiManager = need('ui', {
  /** The panel manager stands, so the main scene does. */
  exists: (): boolean => false,
  /** Opens the window, or gives it new parameters. */
  showPanel: (_panel: string, _params?: unknown): void => {},
  /** Opens the window, or closes it when it is open. */
  showOrHidePanel: (_panel: string, _params?: unknown): void => {},
  /** The window is open, or about to be. */
  checkPanelIsOpend: (_panel: string): boolean => false,
  /** What the ESC key does: closes the front window. */
  closeEscPanel: (): void => {},
  /** What the way back of a browser or phone does: as the ESC key, but a question in front comes first. */
  goBack: (): void => {},
})
