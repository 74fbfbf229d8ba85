import { expect, test, vi } from 'vitest'
import { DataManager } from '../../config/DataManager'
import { PopManager } from '../../ui/questions/PopManager'
import { MapManager } from '../../world/map/MapManager'
import { calls, element, enter, notices, open, part, pass, tap, useHud } from '../hud.fixture'
import { TishengManager } from './TishengManager'

useHud()

/** The height of a line in the list. */
const LINE = 48

const hints = (count: number) =>
  Array.from({ length: count }, (_, i) => ({
    id: `so_${i}`,
    name: `提升${i}`,
    index: 9 - i,
    cmd: ['goto', `so_${i}`],
  }))

async function openList(rows: { id: string }[]) {
  DataManager.setTable('TiShengCfg', rows.map(row => [row.id, { minLv: 1, maxLv: 9, ...row }]) as never)
  TishengManager.instance.init()
  const node = await open('mainui/TishengListComp')
  node.active = false
  for (const { id } of rows) TishengManager.showTisheng(id, true)
  node.active = true
  return node
}

test('the list shows four hints at a time in their order, and a tap on one runs its command', async () => {
  const node = await openList([...hints(6), { ...hints(1)[0], id: 'so_firstrecharge_new' }])
  const list = element(node, 'listCom')
  const lines = () => [...list.querySelectorAll('[data-node="Label"]')].map(({ textContent }) => textContent)
  expect(lines().slice(0, 2)).toEqual(['提升5', '提升4'])
  // the hint about the first payment has a bubble, which takes the place of one line
  expect(lines().length).toBe(6)
  expect(list.offsetHeight).toBe(3 * LINE)
  expect(part(node, 'firstrechargebubble').active).toBe(true)
  TishengManager.removeTisheng('so_firstrecharge_new')
  TishengManager.removeTisheng('so_5')
  expect(lines()[0]).toBe('提升4')
  expect(list.offsetHeight).toBe(4 * LINE)

  const first = () => list.querySelector('.row') as HTMLElement
  tap(first())
  expect(calls).toEqual([['goto', 'so_4']])
  expect(node.active).toBe(false)
  enter('abroad')
  node.active = true
  pass(0.02)
  tap(first())
  expect(calls.length).toBe(1)
  expect(notices).toEqual(['跨服地图无法进行此操作'])
  expect(node.active).toBe(true)
})

test('the list closes when its last hint is removed in another way', async () => {
  const node = await openList(hints(2))
  const isOpenWithout = (id: string) => {
    TishengManager.removeTisheng(id)
    return node.active
  }
  expect(isOpenWithout('so_0')).toBe(true)
  expect(isOpenWithout('so_1')).toBe(false)
})

test('a hint that leads to another map asks the player first, and leaves maps that allow no transfer', async () => {
  const cmd = ['flynpc', 'smith']
  DataManager.setTable('NpcCfg', [['smith', { id: 'smith', mapId: 'town' }]] as never)
  const node = await openList([{ ...hints(1)[0], id: 'so_0', cmd } as never])
  const ask = vi.spyOn(PopManager, 'openPop').mockImplementation((_text, sure) => sure())
  const map = MapManager.getInstance()
  const world = { canFlyOut: '', leaveMap: vi.fn() }
  Object.assign(map, { canFlyOut: () => world.canFlyOut, leaveMap: world.leaveMap })
  const choose = () => {
    node.active = true
    pass(0.02)
    tap(element(node, 'listCom').querySelector('.row') as HTMLElement)
  }
  choose()
  expect(ask).toHaveBeenCalledTimes(1)
  expect(calls).toEqual([cmd])
  world.canFlyOut = 'e_no'
  choose()
  expect(world.leaveMap.mock.calls.length).toBe(1)
  expect(calls.length).toBe(1)
  enter('m1')
  enter('m1')
  expect(calls).toEqual([cmd, cmd])
  // a townsperson on the same map is visited without a question
  enter('town')
  choose()
  expect(ask).toHaveBeenCalledTimes(2)
  expect(calls.length).toBe(3)
})
