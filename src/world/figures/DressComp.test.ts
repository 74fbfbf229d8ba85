import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { TimeManager } from '../../core/TimeManager'
import { assets } from '../../engine/assets'
import { type Frame, GLIMPSE, type ModelFrames } from '../../engine/frames'
import { loop } from '../../engine/loop'
import { Node } from '../../engine/Node'
import type { Sheet, Skin } from '../../engine/Skin'
import { BinManager } from './BinManager'
import { ActionType, DIR, ModelType } from './CritterConst'
import { DressComp } from './DressComp'
import { DressUIComp } from './DressUIComp'
import { EffectComp } from './EffectComp'
import { packModels } from './models'
import { loadLost } from './ResourceManager'

/** Frames that tell by their x which one they are, and by their y for which direction. */
const frames = (count: number): Frame[][] =>
  Array.from({ length: 8 }, (_, y) =>
    Array.from({ length: count }, (_, x) => ({ x, y, w: 20, h: 40, dx: -10, dy: -40 })),
  )
const body = (id: string): ModelFrames => ({
  id,
  height: 90,
  actions: {
    [ActionType.Stand]: { sheet: 'stand', dirs: frames(2) },
    [ActionType.WALK]: { sheet: 'walk', dirs: frames(8) },
    [ActionType.ATTACK]: { sheet: 'attack', dirs: frames(6) },
  },
})
const ring: ModelFrames = {
  id: '1',
  height: 0,
  frameTime: 50,
  glow: true,
  actions: { 0: { sheet: 'ring', dirs: [frames(4)[0] ?? []] } },
}

const pack = (...models: ModelFrames[]) => packModels(models)

/** Writes down what it is told to show. */
class Pencil {
  shown = ''
  look = {}
  showFrame(sheet: Sheet | null, frame: Frame | null = null): void {
    this.shown = sheet && frame ? `${sheet.key} ${frame.x},${frame.y}` : ''
  }
  tint(look: object): void {
    this.look = look
  }
  make = () => new Pencil()
  insert(): void {}
  place(): void {}
  remove(): void {}
  destroy(): void {}
}
const screen = () => Node.root('screen', new Pencil() as unknown as Skin)
const drawn = (comp: DressComp) => comp.node.skin as unknown as Pencil

beforeEach(() => {
  const bin = BinManager.getInstance()
  bin.loadBinConfig(ModelType.Cloth, pack(body('2411'), body('601102')))
  bin.loadBinConfig(ModelType.Weapon, pack())
  bin.loadBinConfig(ModelType.Effect, pack(ring))
})
afterEach(() => {
  vi.unstubAllGlobals()
  assets.sweep()
  BinManager.destroyInstance()
})

/** Sheets arrive when they are sent. */
function post() {
  const sent = new Map<string, (reply: Response) => void>()
  vi.stubGlobal('fetch', (url: string) => new Promise(reply => sent.set(url, reply)))
  vi.stubGlobal('createImageBitmap', async () => ({ width: 99, height: 99, close() {} }))
  return async (sheet: string) => {
    sent.get(`/res/${sheet}`)?.(new Response())
    await new Promise(setImmediate)
  }
}

test('without a screen a layer knows its frames and where they are', () => {
  const dress = DressComp.create(new Node())
  expect([dress.frameCount, dress.getModelHeight(), dress.hitTest(0, 10)]).toEqual([0, 0, false])
  dress.updateModel(2411, ModelType.Cloth, ActionType.WALK)
  dress.updateFrame(3, DIR.DIR_LEFT)
  expect([dress.frameCount, dress.getModelHeight()]).toEqual([8, 90])
  expect([dress.hitTest(-9, 39), dress.hitTest(9, 1), dress.hitTest(11, 10), dress.hitTest(0, 41)]).toEqual([
    true,
    true,
    false,
    false,
  ])
})

test.each([
  ['an action that the model lacks looks like another', 2411, ActionType.ATTACK2, 6],
  ['one without likeness looks like standing', 2411, ActionType.HURTED, 2],
  ['a body that nobody has drawn is replaced', 777777, ActionType.RUN, 8],
  ['the large model is the small one where none is drawn', 92411, ActionType.WALK, 8],
  ['no body is none', 0, ActionType.WALK, 0],
])('%s', (_, id, action, count) => {
  const dress = DressComp.create(new Node())
  dress.updateModel(id, ModelType.Cloth, action)
  expect(dress.frameCount).toBe(count)
  dress.updateModel(id, ModelType.Weapon, action)
  expect(dress.frameCount).toBe(id === 92411 ? 8 : 0)
})

test('a figure stands until the frames of its action are there, and holds only what it shows', async () => {
  const send = post()
  const dress = DressComp.create(screen())
  let isThere: boolean | undefined
  dress.onSheet = is => (isThere = is)
  dress.updateModel(2411, ModelType.Cloth, ActionType.WALK)
  dress.updateFrame(5, DIR.DIR_DOWN)
  expect([drawn(dress).shown, isThere]).toEqual(['', false])
  await send('stand')
  expect([drawn(dress).shown, isThere]).toEqual(['/res/stand 1,4', true])
  await send('walk')
  expect(drawn(dress).shown).toBe('/res/walk 5,4')

  dress.updateModel(2411, ModelType.Cloth, ActionType.ATTACK)
  expect(drawn(dress).shown).toBe('/res/stand 1,4')
  await send('attack')
  assets.sweep()
  expect([drawn(dress).shown, assets.size]).toEqual(['/res/attack 5,4', 2])
  dress.dispose()
  loop.sweep()
  assets.sweep()
  expect(assets.size).toBe(0)
})

test('old clothes stay on until the new ones are there', async () => {
  const send = post()
  const robe: ModelFrames = { id: '7', height: 90, actions: { 0: { sheet: 'robe', dirs: frames(2) } } }
  BinManager.getInstance().loadBinConfig(ModelType.Cloth, pack(body('2411'), robe))
  const dress = DressComp.create(screen())
  dress.updateModel(2411, ModelType.Cloth, ActionType.Stand)
  await send('stand')
  dress.updateModel(7, ModelType.Cloth, ActionType.Stand)
  expect(drawn(dress).shown).toBe('/res/stand 0,4')
  await send('robe')
  assets.sweep()
  expect([drawn(dress).shown, assets.size]).toEqual(['/res/robe 0,4', 1])
  dress.dispose()
})

test('a figure whose picture was lost on the way is seen a little later, and hides nobody meanwhile', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  let isBroken = true
  vi.stubGlobal('fetch', async () => {
    if (isBroken) throw new Error('no line')
    return new Response()
  })
  vi.stubGlobal('createImageBitmap', async () => ({ width: 99, height: 99, close() {} }))
  const dress = DressComp.create(screen())
  let isThere: boolean | undefined
  dress.onSheet = is => (isThere = is)
  dress.updateModel(2411, ModelType.Cloth, ActionType.Stand)
  await new Promise(setImmediate)
  expect([drawn(dress).shown, isThere]).toEqual(['', true])
  isBroken = false
  TimeManager.instance.onFrame(3)
  await new Promise(setImmediate)
  expect(drawn(dress).shown).toBe('/res/stand 0,4')
  dress.dispose()
})

test('a figure that a longer outage has hidden is seen once the line is back', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const fetch = vi.fn(async (): Promise<Response> => Promise.reject(new Error('no line')))
  vi.stubGlobal('fetch', fetch)
  vi.stubGlobal('createImageBitmap', async () => ({ width: 99, height: 99, close() {} }))
  const [dress, gone] = [DressComp.create(screen()), DressComp.create(screen())]
  for (const one of [dress, gone]) one.updateModel(2411, ModelType.Cloth, ActionType.Stand)
  for (let i = 0; i < 9; i++) {
    await new Promise(setImmediate)
    TimeManager.instance.onFrame(60)
  }
  gone.dispose()
  expect([drawn(dress).shown, fetch.mock.calls.length]).toEqual(['', 3])
  fetch.mockImplementation(async () => new Response())
  loadLost()
  await new Promise(setImmediate)
  expect([drawn(dress).shown, fetch.mock.calls.length]).toEqual(['/res/stand 0,4', 4])
  dress.dispose()
})

test('a layer that comes to a screen later is drawn there in its colours', async () => {
  const send = post()
  const dress = DressComp.create()
  dress.updateModel(2411, ModelType.Cloth, ActionType.Stand)
  dress.setColor(0xff0000)
  dress.setSpriteMaterial({ bright: true })
  screen().addChild(dress.node)
  await send('stand')
  expect(drawn(dress).shown).toBe('/res/stand 0,4')
  expect(drawn(dress).look).toEqual({ color: 0xff0000, gray: false, glow: false, bright: true })
  dress.setSpriteMaterial(null)
  expect(drawn(dress).look).toEqual({ color: 0xff0000, gray: false, glow: false })
})

test('an effect plays as often as it is told, in its own time or a given one', () => {
  const ended: number[] = []
  const effect = EffectComp.create()
  effect.play(1, 0, 2, 0, e => ended.push(e.effectId))
  effect.onFrame(0.25)
  expect([effect.isEnd(), ended]).toEqual([false, []])
  effect.addPlayCount(1)
  effect.onFrame(0.25)
  expect(effect.isPlaying).toBe(true)
  effect.onFrame(0.1)
  effect.onFrame(9)
  expect([effect.isEnd(), ended]).toEqual([true, [1]])

  effect.play(1, 1000, 1)
  effect.onFrame(0.99)
  expect(effect.isEnd()).toBe(false)
  effect.onFrame(0.02)
  expect(effect.isEnd()).toBe(true)

  effect.play(1)
  for (let i = 0; i < 100; i++) effect.onFrame(1)
  expect(effect.isPlaying).toBe(true)
})

test('an effect that nobody has drawn ends at once, so that nobody waits for it', () => {
  let ended = 0
  const effect = EffectComp.create()
  effect.play(404, 0, 3, 0, () => ended++)
  effect.onFrame(0.01)
  expect([effect.isEnd(), ended]).toEqual([true, 1])
})

test('in a window a figure moves by itself, unless its frames follow another', () => {
  const window = Node.root('window')
  const dress = DressUIComp.create(window)
  dress.changeRes(2411)
  dress.play(ActionType.WALK, DIR.DIR_DOWN_RIGHT)
  loop.step(0)
  loop.step(0.45)
  expect(dress.mCurrentFrame).toBe(4)
  loop.step(0.5)
  expect(dress.mCurrentFrame).toBe(1)
  dress.play(ActionType.WALK, DIR.DIR_DOWN, 0)
  loop.step(1)
  expect(dress.mCurrentFrame).toBe(0)
  window.destroy()
})

test('the order of layers follows action and direction, and names each layer once', () => {
  const bin = BinManager.getInstance()
  expect(bin.getFrameZOrder()).toBeNull()
  bin.loadActionOrder(
    new TextEncoder().encode('{"0":{"4":["wing","cloth","weapon"]},"1":{"4":["cloth","wing"]}}'),
  )
  const order = (action: ActionType, dir: DIR) =>
    [0, 1, 2, 3, 4, 5].map(slot => bin.getFrameZOrder(0)?.getValue(action, dir, slot))
  const { Cloth, Weapon, Wing, Effect, Hat, Shield } = ModelType
  expect(order(ActionType.WALK, 4)).toEqual([Cloth, Wing, Weapon, Effect, Hat, Shield])
  expect(order(ActionType.DIE, 4)).toEqual([Wing, Cloth, Weapon, Effect, Hat, Shield])
  expect(order(ActionType.DIE, 0)).toEqual([0, 1, 2, 3, 4, 5])
})

test('the layers of a figure go when all of them can; others are seen small until their own pictures come', async () => {
  const send = post()
  const glimpse = { [GLIMPSE]: { sheet: 'crowd', dirs: frames(1) } }
  const steps = { 0: { sheet: 'rest', dirs: frames(2) }, 1: { sheet: 'stride', dirs: frames(8) } }
  const bin = BinManager.getInstance()
  bin.loadBinConfig(ModelType.Cloth, pack({ id: '2411', height: 90, actions: { ...steps, ...glimpse } }))
  const stick = { 0: { sheet: 'stick', dirs: frames(2) }, 1: { sheet: 'swing', dirs: frames(8) } }
  bin.loadBinConfig(ModelType.Weapon, pack({ id: '3101', height: 90, actions: stick }))
  const [cloth, weapon] = [DressComp.create(screen()), DressComp.create(screen())]
  const company = {
    canShow: (action: ActionType) => cloth.canShow(action) && weapon.canShow(action),
    choose: () => [cloth, weapon].forEach(dress => void dress.choose()),
  }
  cloth.company = weapon.company = company
  cloth.updateModel(2411, ModelType.Cloth, ActionType.WALK)
  weapon.updateModel(3101, ModelType.Weapon, ActionType.WALK)
  company.choose()
  const seen = () => [cloth, weapon].map(dress => drawn(dress).shown.replace('/res/', '').split(' ')[0])
  const shown = []
  for (const sheet of ['crowd', 'rest', 'stick', 'stride', 'swing']) {
    await send(sheet)
    shown.push(seen().join(' '))
  }
  expect(shown).toEqual(['crowd ', 'rest ', 'rest stick', 'rest stick', 'stride swing'])
})
