import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { GameAPI } from '../../core/GameAPI'
import type { ModelFrames } from '../../engine/frames'
import { notes } from '../../engine/needs'
import { elementOf } from '../../engine/page/PageSkin'
import { scenes } from '../../engine/page/scenes'
import { show, startScene } from '../../ui/panels/scene.fixture'
import { SelfData } from '../player/SelfData'
import { BinManager } from './BinManager'
import { ModelType } from './CritterConst'
import { packModels } from './models'
import RoleModelComp from './RoleModelComp'

/** A picture that extends this many pixels to the left of the feet and above them. */
const large = (id: string, left: number, top: number): ModelFrames => ({
  id,
  height: 210,
  actions: { 0: { sheet: id, dirs: [[{ x: 0, y: 0, w: left, h: top, dx: -left, dy: -top }]] } },
})

beforeEach(async () => {
  vi.spyOn(notes, 'write').mockReturnValue()
  GameAPI.selfData = new SelfData()
  BinManager.getInstance().loadBinConfig(
    ModelType.Effect,
    packModels([large('92411', 50, 200), large('93408', 200, 250)]),
  )
  await startScene()
})
afterEach(() => {
  scenes.end()
  BinManager.destroyInstance()
  GameAPI.selfData = null
  vi.restoreAllMocks()
})

test('a figure shrinks until its largest weapon fits into its place', async () => {
  const node = await show(
    '<div><i data-prefab="component/RoleModelComp" data-node="model" data-fits="true"></i></div>',
  )
  const model = node.find('model')?.getComponent(RoleModelComp) as RoleModelComp
  const place = async (width: number, height: number) => {
    Object.assign(elementOf(model.node).style, { width: `${width}px`, height: `${height}px` })
    await new Promise(requestAnimationFrame)
    await new Promise(requestAnimationFrame)
    return model.node.scale
  }
  // without hair and shield
  const [bare, armed] = [0, 3408].map(weaponId => ({ clothId: 2411, weaponId, hatId: 0, shieldId: -1 }))
  // large figures are drawn at 1.2 times their size, with the feet at 84% of the height
  model.changeRes(armed)
  expect(await place(600, 500)).toBe(1)
  expect(await place(600, 250)).toBeCloseTo((250 * 0.84) / (250 * 1.2))
  expect(await place(240, 500)).toBeCloseTo(120 / (200 * 1.2))
  await place(600, 250)
  model.changeRes(bare)
  expect(model.node.scale).toBeCloseTo((250 * 0.84) / (200 * 1.2))
})
