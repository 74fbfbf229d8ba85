import { prefabs } from '../../engine/page/prefabs'
import type { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { prefabUrls } from '../../ui/panels/registry'

/** Nothing leads to windows that are still to be built. */
export const hasWindow = (panel: PANEL_ID): boolean => prefabs.has(prefabUrls[panel] ?? '')
