// Only while developing: a changed window opens anew where it was open. Any other file loads the page anew, and the
// player is back in the world by himself.
import { prefabs, type Source } from '../engine/page/prefabs'
import UIManager from '../ui/panels/UIManager'
import { wayBack } from './wayBack'

import.meta.hot?.on('vite:beforeFullReload', () => wayBack.isThere && wayBack.prepare())

async function renewPrefabs(files: Record<string, Source>): Promise<void> {
  const changed = await prefabs.renew(files)
  const windows = UIManager.instance
  for (const { panelId, prefabUrl, openPars } of windows?.panelInfoMap.values() ?? []) {
    if (!windows?.isOpened(panelId) || !changed.includes(prefabUrl)) continue
    const info = windows.panelInfoMap.get(panelId)
    windows.closePanel(panelId)
    // some are only hidden
    info?.node?.destroy()
    if (info) info.node = null
    windows.showPanel(panelId, openPars)
  }
}
Object.assign(globalThis, { renewPrefabs })
