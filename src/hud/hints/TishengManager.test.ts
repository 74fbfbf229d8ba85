import { beforeEach, expect, test, vi } from 'vitest'
import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { prefabs } from '../../engine/page/prefabs'
import { SelfData } from '../../world/player/SelfData'
import { SysOpenManager } from '../systems/SysOpenManager'
import { TishengManager } from './TishengManager'

const hints = () => [...TishengManager.instance.tishengMap.values()].map(({ id, cmd }) => [id, cmd])
const listener = vi.fn()
const { showTisheng, showHunhuanUpgrade, removeTisheng } = TishengManager

beforeEach(() => {
  GameAPI.selfData = Object.assign(new SelfData(), { level: 20 })
  const row = (id: string, columns = {}) => ({
    id,
    name: id,
    cmd: ['goto', id],
    minLv: 10,
    maxLv: 30,
    ...columns,
  })
  const rows = [row('so_a', { index: 3 }), row('so_ronglu'), row('so_new', { cmd: ['open', 'PANEL'] })]
  DataManager.setTable(
    'TiShengCfg',
    rows.map(each => [each.id, each]),
  )
  TishengManager.instance.init()
  listener.mockClear()
})

test('a hint is only added at its levels, takes the newest command, and stays until it is removed', () => {
  showTisheng('so_a', true, ['open', 'BagPanel', 2])
  expect(hints()).toEqual([['so_a', ['open', 'BagPanel', 2]]])
  showTisheng('so_a', true)
  GameAPI.me.level = 31
  showTisheng('so_a', true, ['other'])
  showTisheng('so_ronglu', true)
  expect(hints()).toEqual([['so_a', ['goto', 'so_a']]])
  showTisheng('so_a', false)
  expect(hints()).toEqual([])
})

test('a hint without a row, or for a window that doesn’t exist, is ignored', () => {
  showTisheng('so_new', true)
  showTisheng('so_nothing', true)
  expect(hints()).toEqual([])
})

test('each change of the list is reported, but not the removal of a missing hint', () => {
  const end = EventUtils.instance.on(EventType.TISHENG_LIST_CHANGE, listener)
  showHunhuanUpgrade(false)
  removeTisheng('so_a')
  expect(listener).not.toHaveBeenCalled()
  showHunhuanUpgrade(true)
  showHunhuanUpgrade(false)
  showTisheng('so_ronglu', true)
  removeTisheng('so_ronglu')
  expect(listener).toHaveBeenCalledTimes(4)
  end()
})

test('the furnace hints at the first useful item that can be made', () => {
  DataManager.setTable(
    'ComposeCfg',
    [{ id: '1' }, { id: '2', isPromote: 1 }, { id: '3', isPromote: 1 }].map(row => [row.id, row]),
  )
  const isOpen = vi.spyOn(SysOpenManager.instance, 'isOpenById').mockReturnValue(false)
  const offer = (from: number) => TishengManager.checkComposeTisheng(({ id }) => Number(id) >= from)
  offer(3)
  expect(hints()).toEqual([])
  isOpen.mockReturnValue(true)
  vi.spyOn(prefabs, 'has').mockReturnValue(true)
  offer(3)
  expect(hints()).toEqual([['so_ronglu', ['open', 'ComposePanel', 'tab=0&itemId=3']]])
  offer(9)
  expect(hints()).toEqual([])
})
