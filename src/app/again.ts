// Only while developing: a changed window opens anew where it was open. Any other file loads the page anew, and the
// player is back in the world by himself.
import { EventType } from '../core/EventType'
import { EventUtils } from '../core/EventUtils'
import type { Node } from '../engine/Node'
import { prefabs, type Source } from '../engine/page/prefabs'
import { scenes } from '../engine/page/scenes'
import { Touch } from '../engine/touch'
import UIManager from '../ui/panels/UIManager'

const KEY = 'again'
/** What he would press: in, into the server that he knows, into the world. */
const WAY = ['box/btnEnter', 'ServerView/btnEnter', 'CreateRole/deeds/btnStart']
const EACH = 50

let isInWorld = false
EventUtils.instance.on(EventType.CLIENT_INIT_OVER, () => {
  isInWorld = true
})
import.meta.hot?.on('vite:beforeFullReload', () => {
  if (isInWorld) sessionStorage.setItem(KEY, '1')
})

function press(node: Node): void {
  const touch = new Touch(0, node, 0, 0)
  for (const kind of ['touch-start', 'touch-end'] as const) touch.send(kind)
  node.emit('click', touch)
}

if (sessionStorage.getItem(KEY)) {
  sessionStorage.removeItem(KEY)
  const timer = setInterval(() => {
    if (isInWorld) return clearInterval(timer)
    for (const path of WAY) {
      const button = scenes.canvas?.find(path)
      if (button?.running) press(button)
    }
  }, EACH)
}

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
