import { expect, test, vi } from 'vitest'
import { DataManager } from '../../config/DataManager'
import type { Node } from '../../engine/Node'
import { PopManager } from '../../ui/questions/PopManager'
import { MapManager } from '../../world/map/MapManager'
import { calls, element, enter, notices, open, part, pass, tap, useHud } from '../hud.fixture'
import type { TiShengRow } from '../tables'
import { TishengManager } from './TishengManager'

useHud()

/** The height of a line in the list. */
const LINE = 48

const hint = (number: number, columns: Partial<TiShengRow> = {}): TiShengRow => ({
  id: `so_${number}`,
  name: `提升${number}`,
  // the highest number comes first
  index: 9 - number,
  cmd: ['goto', `so_${number}`],
  minLv: 1,
  maxLv: 9,
  ...columns,
})

/** Opens the list with these hints. */
async function openList(...rows: TiShengRow[]) {
  DataManager.setTable(
    'TiShengCfg',
    rows.map(row => [row.id, row]),
  )
  TishengManager.instance.init()
  const node = await open('mainui/TishengListComp')
  node.active = false
  for (const { id } of rows) TishengManager.showTisheng(id, true)
  node.active = true
  return node
}

/** Opens the list again, if it is closed, and taps on its first hint. */
function tapFirstHint(list: Node): void {
  list.active = true
  pass(0.02)
  tap(element(list, 'listCom').querySelector('.row') as HTMLElement)
}

test('the list shows four hints at a time in their order', async () => {
  const firstPayment = hint(0, { id: 'so_firstrecharge_new' })
  const node = await openList(...[0, 1, 2, 3, 4, 5].map(number => hint(number)), firstPayment)
  const list = element(node, 'listCom')
  const lines = () => [...list.querySelectorAll('[data-node="Label"]')].map(({ textContent }) => textContent)
  expect(lines()).toEqual(['提升5', '提升4', '提升3', '提升2', '提升1', '提升0'])
  // the hint about the first payment has a bubble, which takes the place of one line
  expect(list.offsetHeight).toBe(3 * LINE)
  expect(part(node, 'firstrechargebubble').active).toBe(true)
  TishengManager.removeTisheng('so_firstrecharge_new')
  TishengManager.removeTisheng('so_5')
  expect(lines()[0]).toBe('提升4')
  expect(list.offsetHeight).toBe(4 * LINE)
})

test('a tap on a hint runs its command and closes the list, but not on cross-server maps', async () => {
  const node = await openList(hint(0))
  tapFirstHint(node)
  expect(calls).toEqual([['goto', 'so_0']])
  expect(node.active).toBe(false)
  enter('abroad')
  tapFirstHint(node)
  expect(calls).toHaveLength(1)
  expect(notices).toEqual(['跨服地图无法进行此操作'])
  expect(node.active).toBe(true)
})

test('the list closes when its last hint is removed in another way', async () => {
  const node = await openList(hint(0), hint(1))
  TishengManager.removeTisheng('so_0')
  expect(node.active).toBe(true)
  TishengManager.removeTisheng('so_1')
  expect(node.active).toBe(false)
})

/** Opens the list with a hint that leads to a smith in the town. The player is asked before a journey, and agrees. */
async function openHintAboutSmith() {
  const cmd = ['flynpc', 'smith']
  DataManager.setTable('NpcCfg', [['smith', { id: 'smith', mapId: 'town' }]] as never)
  const node = await openList(hint(0, { cmd }))
  const ask = vi.spyOn(PopManager, 'openPop').mockImplementation((_text, sure) => sure())
  return { node, cmd, ask }
}

test('a hint that leads to another map asks the player first', async () => {
  const { node, cmd, ask } = await openHintAboutSmith()
  Object.assign(MapManager.getInstance(), { canFlyOut: () => '' })
  tapFirstHint(node)
  expect(ask).toHaveBeenCalledTimes(1)
  expect(calls).toEqual([cmd])
  // a townsperson on the same map is visited without a question
  enter('town')
  tapFirstHint(node)
  expect(ask).toHaveBeenCalledTimes(1)
  expect(calls).toEqual([cmd, cmd])
})

test('on a map that allows no transfer the player leaves it first, and the command runs on the next one', async () => {
  const { node, cmd } = await openHintAboutSmith()
  const leaveMap = vi.fn()
  // `canFlyOut` returns the reason for a refusal
  Object.assign(MapManager.getInstance(), { canFlyOut: () => 'e_no', leaveMap })
  tapFirstHint(node)
  expect(leaveMap).toHaveBeenCalledTimes(1)
  expect(calls).toEqual([])
  enter('m1')
  // the command runs only once
  enter('m1')
  expect(calls).toEqual([cmd])
})
