// The main scene with its pools and its clock, which tests step.
import { afterEach, beforeEach, expect, vi } from 'vitest'
import { ConfigAPI } from '../../core/ConfigAPI'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { PoolManager, PoolType } from '../../core/PoolManager'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { TimeManager } from '../../core/TimeManager'
import { player } from '../../core/tables.fixture'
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

/** Stands for the slot of the items room. */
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

/** What the player has set, by key. */
export const settings = new Map<string, unknown>()

export function inMainScene(): void {
  beforeEach(async () => {
    notes.write = () => {}
    for (const kind of ['log', 'error'] as const) vi.spyOn(console, kind).mockImplementation(() => {})
    vi.spyOn(UserConfigManager, 'getConfigVal').mockImplementation((key, fallback) =>
      settings.has(key) ? settings.get(key) : fallback,
    )
    prefabs.define('component/ItemCell', '<i></i>', ItemCell)
    PoolManager.define(PoolType.FlyNumComp, FlyNumComp.make)
    player({ level: 1, isAutoFighting: false })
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
    expect([loop.size, Tween.count]).toEqual([0, 0])
  })
}

/** Lets `seconds` pass. */
export function pass(seconds: number): void {
  for (let left = Math.round(seconds * 100); left > 0; left -= 2) {
    const dt = Math.min(left, 2) / 100
    TimeManager.instance.onFrame(dt)
    loop.step(dt)
  }
}

/** The elements in sight, in the order of the page. What was closed stays on it until the end of the frame. */
export function find(selector: string): HTMLElement[] {
  const found = stage.el?.querySelectorAll<HTMLElement>(selector) ?? []
  return [...found].filter(el => el.offsetParent !== null)
}
export const seen = (selector: string): string[] => find(selector).map(el => el.textContent ?? '')

/** What grows when something is left behind. */
export const left = () => ({
  elements: stage.el?.querySelectorAll('*').length,
  listeners: EventUtils.instance.size,
  components: loop.size,
  tweens: Tween.count,
})
