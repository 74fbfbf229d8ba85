import { beforeEach, expect, test, vi } from 'vitest'
import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { prefabs } from '../../engine/page/prefabs'
import { SelfData } from '../../world/player/SelfData'
import { SysOpenManager } from '../systems/SysOpenManager'
import { TishengManager } from './TishengManager'

/** The present hints: the id and the command of each. */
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
  const rows = [row('so_a'), row('so_ronglu'), row('so_unbuilt', { cmd: ['open', 'PANEL'] })]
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
  expect(hints()).toEqual([['so_a', ['goto', 'so_a']]])
  // both hints are meant for levels 10 to 30
  GameAPI.me.level = 31
  showTisheng('so_a', true, ['other'])
  showTisheng('so_ronglu', true)
  expect(hints()).toEqual([['so_a', ['goto', 'so_a']]])
  showTisheng('so_a', false)
  expect(hints()).toEqual([])
})

test('a hint without a row, or for a window that doesn’t exist, is ignored', () => {
  showTisheng('so_unbuilt', true)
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
    // `isPromote` marks the useful ones
    [
      { id: 'useless' },
      { id: 'sword', isPromote: 1 },
      { id: 'ring', isPromote: 1 },
      { id: 'helmet', isPromote: 1 },
    ].map(row => [row.id, row]),
  )
  const isOpen = vi.spyOn(SysOpenManager.instance, 'isOpenById').mockReturnValue(false)
  const canMake = (...items: string[]) => TishengManager.checkComposeTisheng(({ id }) => items.includes(id))
  canMake('useless', 'ring', 'helmet')
  expect(hints()).toEqual([])
  isOpen.mockReturnValue(true)
  vi.spyOn(prefabs, 'has').mockReturnValue(true)
  canMake('useless', 'ring', 'helmet')
  expect(hints()).toEqual([['so_ronglu', ['open', 'ComposePanel', 'tab=0&itemId=ring']]])
  canMake()
  expect(hints()).toEqual([])
})
