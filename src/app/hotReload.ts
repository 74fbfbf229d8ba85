// Hot reloading, only during development: an open window whose files have changed is opened again. Any other changed
// file reloads the page, which then returns to the world by itself.
import { prefabs, type Source } from '../engine/page/prefabs'
import UIManager from '../ui/panels/UIManager'
import { wayBack } from './wayBack'

import.meta.hot?.on('vite:beforeFullReload', () => {
  if (wayBack.isInWorld) wayBack.prepare()
})

/** Takes the new files of changed prefabs, and opens their windows again. */
async function renewPrefabs(files: Record<string, Source>): Promise<void> {
  const changed = await prefabs.update(files)
  const windows = UIManager.instance
  for (const info of windows?.panelInfoMap.values() ?? []) {
    const { panelId, prefabUrl, openPars } = info
    if (!windows?.isOpened(panelId) || !changed.includes(prefabUrl)) continue
    windows.closePanel(panelId)
    // some windows are only hidden when they are closed
    info.node?.destroy()
    info.node = null
    windows.showPanel(panelId, openPars)
  }
}
// the module that lists the prefabs (scripts/finder.ts) calls it when one of them has changed
Object.assign(globalThis, { renewPrefabs })
