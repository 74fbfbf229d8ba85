import rooms from 'virtual:features'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { features } from '../../core/features'
import { GameAPI } from '../../core/GameAPI'
import { faults, guard } from '../../engine/faults'
import { loop } from '../../engine/loop'
import { prefabs } from '../../engine/page/prefabs'
import { scenes } from '../../engine/page/scenes'
import { ListItemComp } from '../widgets/ListItemComp'
import { choicesIn, makeChoices } from './choices.fixture'
import { toolUrls } from './registry'
import { SubViews } from './SubViews'
import { paramsOf, startSampleGame } from './sample.fixture'
import { leftovers, startScene } from './scene.fixture'
import { UIBase } from './UIBase'
import UIManager from './UIManager'
import { UIPanel } from './UIPanel'
import { panelUrls, prefabOf } from './windows'

/** The panels and pages that exist, with the paths of their prefabs. */
export const built = Object.keys(panelUrls()).flatMap(id => {
  const path = prefabOf(id)
  return path && !toolUrls[id] ? [{ id, path, room: prefabs.roomOf(path) }] : []
})

/** The windows of all rooms except `ui`, for tests in which all rooms are loaded. */
export const windowsByRoom = rooms
  .map(([name]) => [name, built.filter(({ room }) => room === name)] as const)
  .filter(([name, own]) => name !== 'ui' && own.length)

/** The length of a frame in seconds. */
const FRAME = 0.02

/**
 * Tests all windows of a room. Each room calls this in its own `windows.browser.test.ts`, so that the rooms are tested
 * in parallel.
 */
export function testWindows(room: string): void {
  beforeEach(async () => {
    await startScene()
    // imported here, because this room comes after `ui`
    const { SelfData } = await import('../../world/player/SelfData')
    GameAPI.selfData = new SelfData()
  })
  afterEach(() => {
    scenes.end()
    features.reset()
    vi.restoreAllMocks()
  })

  test(`opens and closes every panel and page of ${room} seven times without leaving anything behind`, async () => {
    const [, load] = rooms.find(([name]) => name === room) ?? []
    features.add(...((await load?.())?.default ?? []))
    const windows = built.filter(window => window.room === room)
    expect(windows).not.toEqual([])
    const wrong: string[] = []
    const pages = new SubViews()
    const fails = (id: string) => (error: unknown) => void wrong.push(`${id}: ${error}`)
    await Promise.all(windows.map(({ id, path }) => prefabs.load(path).catch(fails(id))))
    for (const { id, path } of windows) {
      faults.report = fails(id)
      const view = prefabs.get(path)?.view?.prototype
      // rows of lists can have an id, too
      if (view instanceof ListItemComp) continue
      const isPanel = view instanceof UIPanel
      const ui = UIManager.instance as UIManager
      const cycle = () => {
        if (isPanel) ui.showPanel(id)
        else void pages.show(id, ui.MiddleUILayer)
        loop.step(FRAME)
        if (isPanel) ui.closePanel(id)
        else pages.hide(id)
        loop.step(FRAME)
      }
      // a panel that isn't destroyed stays hidden after the first time
      cycle()
      const before = leftovers()
      for (let i = 0; i < 6; i++) cycle()
      const after = leftovers()
      if (JSON.stringify(after) !== JSON.stringify(before))
        wrong.push(`${id} leaves something: ${JSON.stringify(before)} became ${JSON.stringify(after)}`)
    }
    expect(wrong).toEqual([])
  }, 300_000)

  test(`keeps the player's choices when an open window of ${room} is updated`, async () => {
    const answer = await startSampleGame()
    // the answers are made up and don't fit together, so errors in drawing them don't count
    faults.report = () => {}
    /** Answers all requests, and those that follow from the answers. */
    const settle = async () => {
      for (let i = 0; i < 3; i++) {
        answer()
        loop.step(FRAME)
        await Promise.resolve()
      }
    }
    const wrong: string[] = []
    const pages = new SubViews()
    const ui = UIManager.instance as UIManager
    const windows = built.filter(window => window.room === room)
    await Promise.all(windows.map(({ path }) => prefabs.load(path)))
    for (const { id, path } of windows) {
      const view = prefabs.get(path)?.view?.prototype
      if (!(view instanceof UIBase) || view instanceof ListItemComp) continue
      if (isStale(view)) wrong.push(`${id}: draw the current state in draw(), not in refresh()`)
      let shown: UIBase | undefined
      if (view instanceof UIPanel) {
        ui.showPanel(id)
        shown = ui.getPanelByName(id)
      } else void pages.show(id, ui.MiddleUILayer, paramsOf(id), page => (shown = page.view))
      await settle()
      if (shown?.isValid) {
        const { node } = shown
        guard(() => makeChoices(node))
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
      loop.step(FRAME)
    }
    expect(wrong).toEqual([])
  }, 300_000)
}

/**
 * Whether a view draws its state in `refresh`, although that needs no parameters. It would then not be updated while it
 * is open.
 */
const isStale = ({ draw, refresh }: UIBase): boolean =>
  draw === UIBase.prototype.draw && /^refresh\(\)/.test(String(refresh))
