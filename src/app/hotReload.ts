// Hot reloading, only during development: an open window whose files have changed is opened again. Any other changed
// file reloads the page, which then returns to the world by itself.
import type { ComponentClass } from '../engine/Component'
import { faults } from '../engine/faults'
import { elementOf } from '../engine/page/PageSkin'
import { prefabName } from '../engine/page/prefabName'
import { prefabs } from '../engine/page/prefabs'
import { scenes } from '../engine/page/scenes'
import UIManager, { type PanelInfo } from '../ui/panels/UIManager'
import { TabComp } from '../ui/widgets/TabComp'
import { wayBack } from './wayBack'

const prepareReload = () => {
  if (wayBack.isInWorld) wayBack.prepare()
}
import.meta.hot?.on('vite:beforeFullReload', prepareReload)
// the page also reloads when the development server has restarted
import.meta.hot?.on('vite:ws:disconnect', prepareReload)
// If a changed window has a mistake, the old one stays. Vite would reload the page, because windows import the list of
// all windows, which imports them.
import.meta.hot?.on('vite:beforeUpdate', ({ updates }) => {
  for (const update of updates) update.isWithinCircularImport = false
})

/** The modules of a prefab's .html and .ts file. Only the one that has changed is there. */
type Files = [html?: { default: string }, view?: { default?: ComponentClass }]

/** Takes the changed file of a prefab, and shows it where the prefab is shown. */
async function renew(name: string, [html, view]: Files): Promise<void> {
  const changed = await prefabs.update(name, {
    ...(html && { html: async () => html.default }),
    ...(view && { view: async () => view }),
  })
  const shown = [...document.querySelectorAll<HTMLElement>('[data-prefab]')].filter(({ dataset }) =>
    changed.has(prefabName(dataset.prefab ?? '')),
  )
  const panels = [...(UIManager.instance?.panelInfoMap.values() ?? [])]
  const places = new Set(shown.map(el => panels.find(({ node }) => node && elementOf(node).contains(el))))
  for (const panel of places) {
    if (panel) reopen(panel)
    else {
      // it is part of the scene
      prepareReload()
      location.reload()
    }
  }
}

/** Makes a panel anew. If it is open, it opens again with the same tabs. */
function reopen(panel: PanelInfo): void {
  const { panelId, node, openPars } = panel
  const manager = UIManager.instance
  const isOpen = manager?.isOpened(panelId)
  const tabs = node?.getComponentsInChildren(TabComp).map(tab => [tab.node.path, tab.selectIndex] as const)
  if (isOpen) manager?.closePanel(panelId)
  // some panels are only hidden when they are closed
  panel.node?.destroy()
  panel.node = null
  if (!isOpen) return
  manager?.showPanel(panelId, openPars)
  for (const [path, index] of tabs ?? []) {
    const tab = scenes.canvas?.find(path.slice(path.indexOf('/') + 1))?.getComponent(TabComp)
    if (tab) tab.selectIndex = index
  }
}

let last = Promise.resolve()
// the modules that list the prefabs (scripts/finder.ts) call it when a file of one has changed
Object.assign(globalThis, {
  renewPrefab(name: string, files: Files) {
    // a file with a mistake isn't there
    if (files.some(Boolean)) last = last.then(() => renew(name, files)).catch(faults.report)
  },
})
