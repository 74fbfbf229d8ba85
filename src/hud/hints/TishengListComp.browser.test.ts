import { expect, test, vi } from 'vitest'
import { DataManager } from '../../config/DataManager'
import { PopManager } from '../../ui/questions/PopManager'
import { MapManager } from '../../world/map/MapManager'
import { bus, calls, element, enter, notices, open, part, pass, tap, useHud } from '../hud.fixture'
import { TishengManager } from './TishengManager'

useHud()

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

test('the list shows what can be raised in its order, four lines at a time, and leads there', async () => {
  const node = await openList([...hints(6), { ...hints(1)[0], id: 'so_firstrecharge_new' }])
  const list = element(node, 'listCom')
  const lines = () => [...list.querySelectorAll('[data-node="Label"]')].map(({ textContent }) => textContent)
  expect(lines().slice(0, 2)).toEqual(['提升5', '提升4'])
  // the first recharge has its bubble, in the place of one line
  expect([lines().length, list.offsetHeight, part(node, 'firstrechargebubble').active]).toEqual([
    6,
    144,
    true,
  ])
  TishengManager.removeTisheng('so_firstrecharge_new')
  TishengManager.removeTisheng('so_5')
  expect([lines()[0], list.offsetHeight]).toEqual(['提升4', 192])

  const first = () => list.querySelector('.row') as HTMLElement
  tap(first())
  expect([calls, node.active]).toEqual([[['goto', 'so_4']], false])
  enter('abroad')
  node.active = true
  pass(0.02)
  tap(first())
  expect([calls.length, notices, node.active]).toEqual([1, ['跨服地图无法进行此操作'], true])
})

test('the list closes when its last line is done by another way', async () => {
  const node = await openList(hints(2))
  const isOpenWithout = (id: string) => {
    TishengManager.removeTisheng(id)
    return node.active
  }
  expect([isOpenWithout('so_0'), isOpenWithout('so_1')]).toEqual([true, false])
})

test('whoever is to fly to somebody elsewhere is asked, and first goes out where one cannot fly', async () => {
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
  expect([ask.mock.calls.length, calls]).toEqual([1, [cmd]])
  world.canFlyOut = 'e_no'
  choose()
  expect([world.leaveMap.mock.calls.length, calls.length]).toEqual([1, 1])
  enter('m1')
  enter('m1')
  expect(calls).toEqual([cmd, cmd])
  // somebody here is simply visited
  enter('town')
  choose()
  expect([ask.mock.calls.length, calls.length, bus.size > 0]).toEqual([2, 3, true])
})
