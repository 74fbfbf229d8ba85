import { prefabs } from '../../engine/page/prefabs'
import { sysOpenManager } from '../../needs/sysOpenManager'
import { PANEL_ID } from './PANEL_ID'
import { prefabUrls } from './registry'

/** Nothing leads to windows that are still to be built, nor to what they bring. */
export const hasWindow = (panel: string): boolean => prefabs.has(prefabUrls[panel as PANEL_ID] ?? '')

/** Real money buys something here, and the player is far enough to be told so. */
export const isPayingOpen = (): boolean =>
  hasWindow(PANEL_ID.RechargePanel) && sysOpenManager.isOpenById('so_chongzhi')
