import { afterEach, beforeEach, expect, test } from 'vitest'
import { EventUtils } from '../core/EventUtils'
import { faults } from '../engine/faults'
import { loop } from '../engine/loop'
import { prefabs } from '../engine/page/prefabs'
import { scenes } from '../engine/page/scenes'
import { stage } from '../engine/page/stage'
import { Tween } from '../engine/tween'
import { PANEL_ID } from './PANEL_ID'
import { prefabUrls } from './registry'
import { startScene } from './testing'
import { UIManager } from './UIManager'

beforeEach(async () => void (await startScene()))
afterEach(() => scenes.end())

const left = () => ({
  elements: stage.el?.querySelectorAll('*').length,
  listeners: EventUtils.instance.size,
  components: loop.size,
  tweens: Tween.count,
})

test('every panel opens and closes seven times and leaves nothing behind', async () => {
  const wrong: string[] = []
  for (const id of Object.values(PANEL_ID)) {
    const path = prefabUrls[id]
    if (!path || !prefabs.has(path)) continue
    faults.report = error => wrong.push(`${id}: ${error}`)
    await prefabs.load(path).catch(faults.report)
    const cycle = () => {
      UIManager.instance?.showPanel(id)
      loop.step(0.02)
      UIManager.instance?.closePanel(id)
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
