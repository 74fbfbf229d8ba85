import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { DataManager } from '../../config/DataManager'
import { faults, guard } from '../../engine/faults'
import { loop } from '../../engine/loop'
import { fillNow } from '../../engine/needs'
import { prefabs } from '../../engine/page/prefabs'
import { scenes } from '../../engine/page/scenes'
import { stage } from '../../engine/page/stage'
import { Tween } from '../../engine/tween'
import { sysOpenManager } from '../../needs/sysOpenManager'
import { vipManager } from '../../needs/vipManager'
import { ListItemComp } from '../widgets/ListItemComp'
import { answerAll } from './answers.fixture'
import { choicesIn, choose } from './choices.fixture'
import { toolUrls } from './registry'
import { SubViews } from './SubViews'
import { startScene, useGameTables } from './testing'
import type { UIBase } from './UIBase'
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

  test(`what one has chosen in a window of ${room} stays while it shows what is now`, async () => {
    await useGameTables()
    const { SelfData } = await import('../../world/player/SelfData')
    GameAPI.selfData = Object.assign(new SelfData(), { level: 200, job: 1 })
    fillNow(sysOpenManager, { isOpenById: () => true })
    const { SysOpenManager } = await import('../../hud/systems/SysOpenManager')
    vi.spyOn(SysOpenManager.prototype, 'isOpenById').mockReturnValue(true)
    fillNow(vipManager, { checkPermission: () => true })
    const answer = answerAll()
    // the answers are made up: what can't be drawn of them is no fault
    faults.report = () => {}
    const wrong: string[] = []
    const own = built.filter(window => window.room === room)
    await Promise.all(own.map(({ path }) => prefabs.load(path).catch(() => {})))
    const pages = new SubViews()
    const ui = UIManager.instance as UIManager
    const settle = async () => {
      for (let i = 0; i < 3; i++) {
        answer()
        loop.step(0.02)
        await Promise.resolve()
      }
    }
    for (const { id, path } of own) {
      const view = prefabs.get(path)?.view?.prototype
      if (!view || view instanceof ListItemComp) continue
      const isPanel = view instanceof UIPanel
      let shown: UIBase | undefined
      if (isPanel) {
        ui.showPanel(id)
        shown = ui.getPanelByName(id)
      } else void pages.show(id, ui.MiddleUILayer, paramsOf(id), ({ view }) => (shown = view))
      await settle()
      if (shown?.isValid) {
        const { node } = shown
        guard(() => choose(node))
        await settle()
        const before = choicesIn(node)
        total += Object.keys(before).length
        seen[id] = before
        shown.renew()
        await settle()
        const after = choicesIn(node)
        for (const part of Object.keys(before))
          if (node.isValid && after[part] !== before[part])
            wrong.push(`${id}${part}: ${before[part]} became ${after[part]}`)
      }
      for (const open of [...ui.panelList.keys()]) ui.closePanel(open)
      pages.hide(id)
      loop.step(0.02)
    }
    console.info(`TOTAL ${room} ${total} ${JSON.stringify(seen)}`)
    expect(wrong).toEqual([])
  }, 120_000)
}
/** Several activities may share a page. */
const paramsOf = (page: string): unknown => {
  const activities = [...(DataManager.getDatas('OpenSvrActiveCfg') ?? []), ...(DataManager.getDatas('OperaActiveCfg') ?? [])]
  const data = activities.find(({ viewId }) => viewId === page)
  return data && { data }
}
let total = 0
const seen: Record<string, unknown> = {}
