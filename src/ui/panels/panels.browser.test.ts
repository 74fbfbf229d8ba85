import { afterEach, beforeEach, expect, test } from 'vitest'
import { EventUtils } from '../../core/EventUtils'
import { faults } from '../../engine/faults'
import { loop } from '../../engine/loop'
import { prefabs } from '../../engine/page/prefabs'
import { scenes } from '../../engine/page/scenes'
import { stage } from '../../engine/page/stage'
import { Tween } from '../../engine/tween'
import { ListItemComp } from '../widgets/ListItemComp'
import { PANEL_ID } from './PANEL_ID'
import { prefabUrls } from './registry'
import { SubViews } from './SubViews'
import { startScene } from './testing'
import UIManager from './UIManager'
import { UIPanel } from './UIPanel'

beforeEach(async () => void (await startScene()))
afterEach(() => scenes.end())

const left = () => ({
  elements: stage.el?.querySelectorAll('*').length,
  listeners: EventUtils.instance.size,
  components: loop.size,
  tweens: Tween.count,
})

test('every panel and page opens and closes seven times and leaves nothing behind', async () => {
  const wrong: string[] = []
  const pages = new SubViews()
  for (const id of Object.values(PANEL_ID)) {
    const path = prefabUrls[id]
    if (!path || !prefabs.has(path)) continue
    faults.report = error => wrong.push(`${id}: ${error}`)
    await prefabs.load(path).catch(faults.report)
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
