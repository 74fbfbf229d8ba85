import { prefabs } from '../../engine/page/prefabs'
import type { PANEL_ID } from './PANEL_ID'
import { prefabUrls } from './registry'

/** Nothing leads to windows that are still to be built, nor to what they bring. */
export const hasWindow = (panel: string): boolean => prefabs.has(prefabUrls[panel as PANEL_ID] ?? '')
