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
    const timeLimit = gifts.map(giftId => ({ giftId, times: 60, select: 1, status: 0, count: [] }))
    receive(ProtoId.S_228, { timeLimit })
    // then all systems are checked again, as after some changes of attributes
    SysOpenManager.instance.triggerByOpenEquip()
  }
  const hasButton = () => SysOpenManager.instance.checkSysHasOpened('so_xianshifuli')
  receiveGifts()
  expect(hasButton()).toBe(false)
  receiveGifts('1')
  receiveGifts('1')
  expect(hasButton()).toBe(true)
  receiveGifts()
  receiveGifts()
  expect(hasButton()).toBe(false)
  expect(openedSystems).toEqual(['so_xianshifuli'])
  end()
})

test('the window opens once for each gift that the player can pay, and not again after each payment', () => {
  vi.spyOn(MyLog, 'log').mockReturnValue()
  forgetCaches()
  GameAPI.selfData = Object.assign(new SelfData(), { level: 70, gold: 20 })
  put('SysOpenCfg', { id: 'so_xianshifuli', name: '惊喜', openType: 0, openPars: [62] })
  const FOR_CHARMS = 3
  put(
    'TimeLimitGiftCfg',
    { id: 'cheap', get: FOR_CHARMS, getPar: 10 },
    { id: 'dear', get: FOR_CHARMS, getPar: 30 },
  )
  SysOpenManager.instance.init()
  const offerPanel = vi.fn()
  vi.spyOn(UIManager, 'instance', 'get').mockReturnValue({ offerPanel, isOffered: () => false } as never)
  /** Receives the same offers, as after each payment. */
  const receiveGifts = () => {
    const gift = { times: 60, select: 0, status: 0, count: [] }
    const timeLimit = ['cheap', 'dear'].map(giftId => ({ ...gift, giftId }))
    receive(ProtoId.S_228, { timeLimit })
  }
  // with 20 charms the player can pay only the cheap gift
  receiveGifts()
  expect(offerPanel).toHaveBeenCalledTimes(1)
  receiveGifts()
  receiveGifts()
  expect(offerPanel).toHaveBeenCalledTimes(1)
  GameAPI.selfData.gold = 40
  receiveGifts()
  expect(offerPanel).toHaveBeenCalledTimes(2)
  receiveGifts()
  expect(offerPanel).toHaveBeenCalledTimes(2)
})
