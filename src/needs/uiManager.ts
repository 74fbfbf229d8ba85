import type { ShortcutBtnType } from '../config/enums'
import { need } from '../engine/needs'

/** Panels are named by their `PANEL_ID` member. */
export const uiManager = need('ui', {
  /** The panel manager stands, so the main scene does. */
  exists: (): boolean => false,
  showPanel: (_panel: string, _params?: unknown): void => {},
  closePanel: (_panel: string): void => {},
  showOrHidePanel: (_panel: string, _params?: unknown): void => {},
  checkPanelIsOpend: (_panel: string): boolean => false,
  addTipsByShortcutBtn: (_type: ShortcutBtnType, _click: () => void, _keep?: boolean): void => {},
  removeTipsShortcutBtn: (_type: ShortcutBtnType): void => {},
  closeEscPanel: (): void => {},
})
