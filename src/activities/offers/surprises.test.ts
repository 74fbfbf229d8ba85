import { afterEach, expect, test, vi } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { receive, useFeatures } from '../../core/features.fixture'
import { GameAPI } from '../../core/GameAPI'
import { MyLog } from '../../core/MyLog'
import { put } from '../../core/tables.fixture'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import UIManager from '../../ui/panels/UIManager'
import { SelfData } from '../../world/player/SelfData'
import { forgetCaches } from '../checks/caches'
import offers from './feature'

// all windows exist
vi.mock('../../ui/panels/windows', () => ({ hasWindow: () => true }))
useFeatures(offers)
afterEach(() => {
  SysOpenManager.destroyInstace()
  GameAPI.selfData = null
  vi.restoreAllMocks()
})

test('the button of the surprise offers appears once, and stays while there are offers', () => {
  vi.spyOn(MyLog, 'log').mockReturnValue()
  forgetCaches()
  GameAPI.selfData = Object.assign(new SelfData(), { level: 70 })
  put('SysOpenCfg', { id: 'so_xianshifuli', name: '惊喜', openType: 0, openPars: [62] })
  SysOpenManager.instance.init()
  const openedSystems: string[] = []
  const end = EventUtils.instance.on(EventType.SYSTEM_OPEN, ({ id }) => openedSystems.push(id))
  const receiveGifts = (...gifts: string[]) => {
    openedSystems.length = 0
    const timeLimit = gifts.map(giftId => ({ giftId, times: 60, select: 1, status: 0, count: [] }))
    for (let i = 0; i < 2; i++) {
      receive(ProtoId.S_228, { timeLimit })
      SysOpenManager.instance.triggerByOpenEquip()
    }
    return [openedSystems.length, SysOpenManager.instance.checkSysHasOpened('so_xianshifuli')]
  }
  expect(receiveGifts()).toEqual([0, false])
  expect(receiveGifts('1')).toEqual([1, true])
  expect(receiveGifts()).toEqual([0, false])
  end()
})

test('the window opens once for each gift that the player can pay, and not again after each payment', () => {
  vi.spyOn(MyLog, 'log').mockReturnValue()
  forgetCaches()
  GameAPI.selfData = Object.assign(new SelfData(), { level: 70, gold: 20 })
  put('SysOpenCfg', { id: 'so_xianshifuli', name: '惊喜', openType: 0, openPars: [62] })
  // both are sold for charms
  put('TimeLimitGiftCfg', { id: 'cheap', get: 3, getPar: 10 }, { id: 'dear', get: 3, getPar: 30 })
  SysOpenManager.instance.init()
  const offerPanel = vi.fn()
  vi.spyOn(UIManager, 'instance', 'get').mockReturnValue({ offerPanel, isOffered: () => false } as never)
  const receiveGifts = () => {
    const gift = { times: 60, select: 0, status: 0, count: [] }
    const timeLimit = ['cheap', 'dear'].map(giftId => ({ ...gift, giftId }))
    receive(ProtoId.S_228, { timeLimit })
    return offerPanel.mock.calls.length
  }
  expect(receiveGifts()).toBe(1)
  expect(receiveGifts()).toBe(1)
  expect(receiveGifts()).toBe(1)
  GameAPI.selfData.gold = 40
  expect(receiveGifts()).toBe(2)
  expect(receiveGifts()).toBe(2)
})
