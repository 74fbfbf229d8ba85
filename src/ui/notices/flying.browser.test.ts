import { expect, test, vi } from 'vitest'
import { UserConst } from '../../config/UserConst'
import { ConfigAPI } from '../../core/ConfigAPI'
import { PoolManager, PoolType } from '../../core/PoolManager'
import { Node } from '../../engine/Node'
import { mapScene } from '../../needs/mapScene'
import UIManager from '../panels/UIManager'
import { FlyNumComp, Hurt_Font } from './FlyNumComp'
import { hurtFont } from './hurtFonts'
import { inMainScene, pass, settings } from './notices.fixture'

inMainScene()

const layer = () => UIManager.instance?.TopUILayer as Node
const flying = (parent: Node) => parent.children.filter(n => n.name === 'FlyNum')
// letters in the texts of some fonts stand for words: "t+1" is drawn as "攻击+1"

/** The texts of the numbers. Null for those whose delay hasn't passed yet. */
const shown = (parent: Node) =>
  flying(parent).map(n => (n.active ? n.getComponent(FlyNumComp)?.txtNum.text : null))
/** Waits until fonts that are already loaded have been applied. */
const settled = () => new Promise(done => setTimeout(done))

test('shows a number after its delay, lets it rise, and returns it to the pool', async () => {
  await hurtFont(Hurt_Font.xixue)
  FlyNumComp.playText({ x: 10, y: 20 }, Hurt_Font.xixue, '+12', 100)
  FlyNumComp.playText({ x: 10, y: 20 }, Hurt_Font.None, '+12', 0)
  await settled()
  pass(0.08)
  expect(shown(layer())).toEqual([null])
  pass(0.04)
  expect(shown(layer())).toEqual(['+12'])
  pass(0.5)
  const [node] = flying(layer())
  expect(node?.x).toBe(10)
  // 0.52 seconds after its start at 20; it rises by 50 per second
  expect(Math.round(node?.y ?? 0)).toBe(46)
  pass(0.6)
  expect(flying(layer())).toEqual([])
})

test("hides numbers over a fight by the player's setting, and all of them in the background", () => {
  const top = layer()
  settings.set(UserConst.blockFightTxt, 1)
  vi.spyOn(mapScene, 'topNode').mockReturnValue(top)
  FlyNumComp.playBlood({ node: top }, Hurt_Font.gongji, -5, 0)
  expect(flying(top)).toHaveLength(0)
  FlyNumComp.playText({ node: top }, Hurt_Font.tulong, 't+1k1_2', 0)
  expect(flying(top)).toHaveLength(1)
  ConfigAPI.isInBackground = true
  FlyNumComp.playText({ node: top }, Hurt_Font.tulong, '1', 0)
  expect(flying(top)).toHaveLength(1)
})

// columns: who attacks, the attacker, the direction of the victim (up to 4 is right), the side (1 is right, -1 left)
test.each([
  ['an attacker who looks right', { dir: 2 }, 7, 1],
  ['an attacker who looks left', { dir: 6 }, 0, -1],
  ['no attacker, and a victim who looks right', null, 2, -1],
  ['no attacker, and a victim who looks left', null, 6, 1],
])('lets the damage fly to the side: %s', (_, attacker, dir, side) => {
  const top = new Node('topNode')
  vi.spyOn(mapScene, 'topNode').mockReturnValue(top)
  const node = new Node('hurt')
  node.setPosition(1000, -500)
  const hurt = { node, dir, getModelHeight: () => 100 }
  FlyNumComp.playBlood(hurt, Hurt_Font.gongji, -5, 0, attacker && { node, ...attacker })
  const [number] = flying(top)
  expect(number?.x).toEqual(1000 + 50 * side)
  expect(number?.scale).toBe(1.5)
  // the text begins next to the figure on its right, and ends there on its left
  expect(number?.getComponent(FlyNumComp)?.txtNum.align).toBe(side === 1 ? 0 : 1)
  const y = number?.y ?? 0
  // the middle of the figure, which stands at -500 and is 100 high
  const middle = -450
  expect(Math.abs(y - middle)).toBeLessThanOrEqual(80)
  pass(0.6)
  expect(number?.scale).toBe(1)
  expect(((number?.x ?? 0) - 1000) * side).toBeGreaterThanOrEqual(100)
  expect((number?.y ?? 0) - y).toBeGreaterThanOrEqual(50)
  pass(0.3)
  expect(flying(top)).toEqual([])
})

test('shows at most three numbers of one font next to a figure, the latest ones', async () => {
  await Promise.all([hurtFont(Hurt_Font.diaoxue), hurtFont(Hurt_Font.xixue)])
  const top = new Node('topNode')
  vi.spyOn(mapScene, 'topNode').mockReturnValue(top)
  const hurt = { node: new Node('hurt'), dir: 0 }
  for (let i = 0; i < 9; i++) FlyNumComp.playBlood(hurt, Hurt_Font.diaoxue, -i, 0)
  FlyNumComp.playBlood(hurt, Hurt_Font.xixue, '+1', 0)
  pass(0.1)
  await settled()
  expect(shown(top)).toEqual(['-6', '-7', '-8', '+1'])
  pass(1)
})

test("doesn't apply a font that loads late to the node's next text", async () => {
  const write = (font: Hurt_Font, text: string) => {
    FlyNumComp.playText({ x: 0, y: 0 }, font, text, 0)
    return flying(layer()).at(-1) as Node
  }
  const node = write(Hurt_Font.lvdu, 'l-1')
  PoolManager.recycle(node, PoolType.FlyNumComp)
  const laterNodes = []
  // the pool returns nodes in the order in which they were returned
  while (laterNodes.at(-1) !== node && laterNodes.length < 30) laterNodes.push(write(Hurt_Font.yazhi, 'w-2'))
  expect(laterNodes.at(-1)).toBe(node)
  await Promise.all([hurtFont(Hurt_Font.yazhi), hurtFont(Hurt_Font.lvdu)])
  await settled()
  expect(node.getComponent(FlyNumComp)?.txtNum.text).toBe('w-2')
})
