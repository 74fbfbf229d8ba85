import { prefabs } from '../../engine/page/prefabs'
import type { PANEL_ID } from './PANEL_ID'
import { prefabUrls } from './registry'

/** Nothing leads to a window or page that is still to be built. */
export const hasWindow = (panel: string): boolean => prefabs.has(prefabUrls[panel as PANEL_ID] ?? '')
