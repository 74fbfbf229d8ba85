import { afterEach, beforeEach, expect, test } from 'vitest'
import { EventUtils } from '../../core/EventUtils'
import { faults } from '../../engine/faults'
import { loop } from '../../engine/loop'
import { prefabs } from '../../engine/page/prefabs'
import { scenes } from '../../engine/page/scenes'
import { stage } from '../../engine/page/stage'
import { Tween } from '../../engine/tween'
import { ListItemComp } from '../widgets/ListItemComp'
import { toolUrls } from './registry'
import { SubViews } from './SubViews'
import { startScene } from './testing'
import UIManager from './UIManager'
import { UIPanel } from './UIPanel'
import { panelUrls, prefabOf } from './windows'

/** The panels and pages that are built, with their prefabs. */
export const built = Object.keys(panelUrls()).flatMap(id => {
  const path = prefabOf(id)
  return path && !toolUrls[id] ? [{ id, path, room: prefabs.roomOf(path) }] : []
})

const left = () => ({
  elements: stage.el?.querySelectorAll('*').length,
  listeners: EventUtils.instance.size,
  components: loop.size,
  tweens: Tween.count,
})

/** Each room does so in a file of its own, `windows.browser.test.ts`, so that the rooms run side by side. */
export function testWindows(room: string): void {
  beforeEach(async () => void (await startScene()))
  afterEach(() => scenes.end())

  test(`every panel and page of ${room} opens and closes seven times and leaves nothing behind`, async () => {
    const own = built.filter(window => window.room === room)
    expect(own).not.toEqual([])
    const wrong: string[] = []
    const pages = new SubViews()
    const fails = (id: string) => (error: unknown) => void wrong.push(`${id}: ${error}`)
    await Promise.all(own.map(({ id, path }) => prefabs.load(path).catch(fails(id))))
    for (const { id, path } of own) {
      faults.report = fails(id)
      const view = prefabs.get(path)?.view?.prototype
      // some rows of lists have an id too
      if (view instanceof ListItemComp) continue
      const isPanel = view instanceof UIPanel
      const ui = UIManager.instance as UIManager
      const cycle = () => {
        if (isPanel) ui.showPanel(id)
        else void pages.show(id, ui.MiddleUILayer)
        loop.step(0.02)
        if (isPanel) ui.closePanel(id)
        else pages.hide(id)
        loop.step(0.02)
      }
      // the first time a kept panel stays, hidden
      cycle()
      const before = left()
      for (let i = 0; i < 6; i++) cycle()
      const after = left()
      if (JSON.stringify(after) !== JSON.stringify(before))
        wrong.push(`${id} leaves something: ${JSON.stringify(before)} became ${JSON.stringify(after)}`)
    }
    expect(wrong).toEqual([])
  }, 120_000)
}
