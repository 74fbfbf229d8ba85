// Runs tests in the main scene, with pools and a clock that the tests advance.
import { afterEach, beforeEach, expect, vi } from 'vitest'
import { ConfigAPI } from '../../core/ConfigAPI'
import { GameAPI } from '../../core/GameAPI'
import { PoolManager, PoolType } from '../../core/PoolManager'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { TimeManager } from '../../core/TimeManager'
import { setPlayer } from '../../core/tables.fixture'
import { loop } from '../../engine/loop'
import { notes } from '../../engine/needs'
import { elementOf } from '../../engine/page/PageSkin'
import { prefabs } from '../../engine/page/prefabs'
import { scenes } from '../../engine/page/scenes'
import { stage } from '../../engine/page/stage'
import { Tween } from '../../engine/tween'
import { AutoResize } from '../panels/AutoResize'
import { startScene } from '../panels/scene.fixture'
import { UIBase } from '../panels/UIBase'
import { FlyNumComp } from './FlyNumComp'

/** Replaces the item slot of the `items` room. Three swords are shown as the text "swordx3". */
export class ItemCell extends UIBase {
  static override readonly className: string = 'ItemCell'
  init({ id, count = 1 }: { id: string; count?: number }): void {
    elementOf(this.node).textContent = `${id}x${count}`
  }
  clear(): void {
    elementOf(this.node).textContent = ''
  }
  showBetterIcon(_on: boolean): boolean {
    return false
  }
}

/** The player's settings in the test, by key. */
export const settings = new Map<string, unknown>()

/** Opens the main scene before each test, and checks afterwards that nothing is left running. */
export function inMainScene(): void {
  beforeEach(async () => {
    notes.write = () => {}
    for (const kind of ['log', 'error'] as const) vi.spyOn(console, kind).mockImplementation(() => {})
    vi.spyOn(UserConfigManager, 'getConfigVal').mockImplementation((key, fallback) =>
      settings.has(key) ? settings.get(key) : fallback,
    )
    prefabs.define('component/ItemCell', '<i></i>', ItemCell)
    PoolManager.define(PoolType.FlyNumComp, FlyNumComp.make)
    setPlayer({ level: 1, isAutoFighting: false })
    const canvas = await startScene()
    canvas.addComponent(AutoResize)
    await new Promise<void>(done => PoolManager.getInstance().initPool(done))
  })
  afterEach(() => {
    scenes.end()
    PoolManager.destroyInstance()
    TimeManager.destroyInstance()
    vi.restoreAllMocks()
    settings.clear()
    ConfigAPI.isInBackground = false
    ConfigAPI.isMobile = true
    GameAPI.selfData = null
    loop.step(0)
    expect(loop.size).toBe(0)
    expect(Tween.count).toBe(0)
  })
}

/** Lets `seconds` pass, in frames of 0.02 seconds. */
export function pass(seconds: number): void {
  // counts in hundredths of a second, because fractions would add up to slightly more or less
  for (let left = Math.round(seconds * 100); left > 0; left -= 2) {
    const dt = Math.min(left, 2) / 100
    TimeManager.instance.onFrame(dt)
    loop.step(dt)
  }
}

/** The visible elements, in the order of the page. Closed ones remain there until the end of the frame. */
export function find(selector: string): HTMLElement[] {
  const elements = stage.el?.querySelectorAll<HTMLElement>(selector) ?? []
  return [...elements].filter(el => el.offsetParent !== null)
}
/** The texts of the visible elements. */
export const seen = (selector: string): string[] => find(selector).map(el => el.textContent ?? '')
