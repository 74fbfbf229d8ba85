import rooms from 'virtual:features'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { EventUtils } from '../../core/EventUtils'
import { features } from '../../core/features'
import { GameAPI } from '../../core/GameAPI'
import { faults, guard } from '../../engine/faults'
import { loop } from '../../engine/loop'
import { prefabs } from '../../engine/page/prefabs'
import { scenes } from '../../engine/page/scenes'
import { stage } from '../../engine/page/stage'
import { Tween } from '../../engine/tween'
import { ListItemComp } from '../widgets/ListItemComp'
import { choicesIn, choose } from './choices.fixture'
import { toolUrls } from './registry'
import { SubViews } from './SubViews'
import { furnish, paramsOf } from './sample.fixture'
import { startScene } from './scene.fixture'
import { UIBase } from './UIBase'
import UIManager from './UIManager'
import { UIPanel } from './UIPanel'
import { panelUrls, prefabOf } from './windows'

/** The panels and pages that are built, with their prefabs. */
export const built = Object.keys(panelUrls()).flatMap(id => {
  const path = prefabOf(id)
  return path && !toolUrls[id] ? [{ id, path, room: prefabs.roomOf(path) }] : []
})

/** Those of all rooms but this one, for tests in which all rooms are there. */
export const windowsByRoom = rooms
  .map(([name]) => [name, built.filter(({ room }) => room === name)] as const)
  .filter(([name, own]) => name !== 'ui' && own.length)

const left = () => ({
  elements: stage.el?.querySelectorAll('*').length,
  listeners: EventUtils.instance.size,
  components: loop.size,
  tweens: Tween.count,
})

/** Each room does so in a file of its own, `windows.browser.test.ts`, so that the rooms run side by side. */
export function testWindows(room: string): void {
  beforeEach(async () => {
    await startScene()
    // a later room than this one
    const { SelfData } = await import('../../world/player/SelfData')
    GameAPI.selfData = new SelfData()
  })
  afterEach(() => {
    scenes.end()
    features.reset()
    vi.restoreAllMocks()
  })

  test(`every panel and page of ${room} opens and closes seven times and leaves nothing behind`, async () => {
    const [, load] = rooms.find(([name]) => name === room) ?? []
    features.add(...((await load?.())?.default ?? []))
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
  }, 300_000)

  test(`what one has chosen in a window of ${room} stays while it shows what is now`, async () => {
    const answer = await furnish()
    // the answers are made up: what can't be drawn of them is no fault
    faults.report = () => {}
    const settle = async () => {
      for (let i = 0; i < 3; i++) {
        answer()
        loop.step(0.02)
        await Promise.resolve()
      }
    }
    const wrong: string[] = []
    const pages = new SubViews()
    const ui = UIManager.instance as UIManager
    const own = built.filter(window => window.room === room)
    await Promise.all(own.map(({ path }) => prefabs.load(path)))
    for (const { id, path } of own) {
      const view = prefabs.get(path)?.view?.prototype
      if (!(view instanceof UIBase) || view instanceof ListItemComp) continue
      if (isStale(view)) wrong.push(`${id}: refresh is for openings, draw for what is now`)
      let shown: UIBase | undefined
      if (view instanceof UIPanel) {
        ui.showPanel(id)
        shown = ui.getPanelByName(id)
      } else void pages.show(id, ui.MiddleUILayer, paramsOf(id), ({ view }) => (shown = view))
      await settle()
      if (shown?.isValid) {
        const { node } = shown
        guard(() => choose(node))
        await settle()
        const before = choicesIn(node)
        shown.redraw()
        await settle()
        const after = node.isValid ? choicesIn(node) : before
        for (const [part, choice] of Object.entries(before))
          if (after[part] !== choice) wrong.push(`${id}${part}: ${choice} became ${after[part]}`)
      }
      for (const open of ui.panelList.keys()) ui.closePanel(open)
      pages.hide(id)
      loop.step(0.02)
    }
    expect(wrong).toEqual([])
  }, 300_000)
}

/** It draws where nothing is handed to it, but only as it opens: it would stay as it is while one looks on. */
const isStale = ({ draw, refresh }: UIBase): boolean =>
  draw === UIBase.prototype.draw && /^refresh\(\)/.test(String(refresh))
