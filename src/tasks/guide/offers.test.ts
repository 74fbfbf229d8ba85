import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ATT } from '../../config/ATT'
import { UserConst } from '../../config/UserConst'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { TimeManager } from '../../core/TimeManager'
import { emptySlots, fillNow, notes } from '../../engine/needs'
import { prefabs } from '../../engine/page/prefabs'
import { activeManager } from '../../needs/activeManager'
import { hbManager } from '../../needs/hbManager'
import { sysOpenManager } from '../../needs/sysOpenManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { prefabUrls } from '../../ui/panels/registry'
import UIManager from '../../ui/panels/UIManager'
import { SelfData } from '../../world/player/SelfData'
import GuideComp from './GuideComp'
import { GuideManager } from './GuideManager'
import { offers, startOffers, stopOffers } from './offers'

const { GuideFirstRechargePopPanel: FIRST, GuideRechargePopPanel: REMINDER } = PANEL_ID
let opened: string[]
let shown: unknown[]
let day: number
let claimed: number
let open: Set<string>

beforeEach(() => {
  notes.write = () => {}
  for (const panel of [FIRST, REMINDER, PANEL_ID.BossHelpPanel])
    prefabs.define(prefabUrls[panel] ?? '', '<i></i>')
  opened = []
  shown = []
  open = new Set()
  day = 1
  claimed = 0
  UIManager.instance = {
    offerPanel: (id: string) => void opened.push(id),
    closePanel: (id: string) => void opened.push(`-${id}`),
    isOffered: (id: string) => open.has(id),
    addTipsByShortcutBtn: (...of: unknown[]) => void shown.push(of[0]),
  } as unknown as UIManager
  vi.spyOn(GuideComp, 'showGuide').mockImplementation((id, pars) => void shown.push([id, pars]) as undefined)
  vi.spyOn(ServerTimeUtils, 'getOpenServerDay').mockImplementation(() => day)
  vi.spyOn(UserConfigManager, 'save').mockReturnValue()
  GameAPI.selfData = Object.assign(new SelfData(), { level: 5 })
  fillNow(sysOpenManager, { isOpenById: () => true })
  fillNow(activeManager, {
    sendMsg: (_id, then) => then(undefined, undefined, 1),
    checkHaveFirstRecharge_new: () => true,
    checkTeQuanOpen: () => true,
    getSubActiveStatus: () => claimed,
  })
})
afterEach(() => {
  stopOffers()
  offers.rechargePopTimeStamp = 0
  emptySlots()
  TimeManager.destroyInstance()
  UIManager.instance = null
  GameAPI.selfData = null
  UserConfigManager.userConfig = new Map()
  GuideManager.getAssistYaoQingList().length = 0
  vi.restoreAllMocks()
})
const pass = (seconds: number) => TimeManager.instance.onFrame(seconds)
const takeOpened = (): string[] => opened.splice(0)

test('on the first day the first recharge is offered at once and each hour, until its gift is claimed', () => {
  startOffers()
  expect(takeOpened()).toEqual([FIRST, REMINDER, REMINDER])
  pass(3600)
  expect(takeOpened()).toEqual([FIRST])
  claimed = 2
  pass(3600)
  expect(takeOpened()).toEqual([`-${FIRST}`, REMINDER])
  claimed = 0
  day = 2
  pass(3600)
  expect([takeOpened(), offers.RechargeFirstId]).toEqual([[], -1])
})

test('from the fourth day there are no reminders at the login; at level 72 players who have never paid see the first recharge', () => {
  day = 4
  startOffers()
  GuideManager.handlePlayerLevelChanged(70, 71)
  GameAPI.me.critterData.setValue(ATT.attr_ZRMB, 600)
  GuideManager.handlePlayerLevelChanged(71, 72)
  expect([takeOpened(), shown]).toEqual([[], []])
  GameAPI.me.critterData.setValue(ATT.attr_ZRMB, 0)
  GuideManager.handlePlayerLevelChanged(71, 72)
  expect(shown).toEqual([['firstrechargebubble', 1_800_000]])
  GuideManager.handlePlayerLevelChanged(129, 130)
  expect(takeOpened()).toEqual([REMINDER])
})

test('closing the recycling window opens the reminder at most every half hour, and never for players with all cards', () => {
  const now = vi.spyOn(ServerTimeUtils, 'clientTime', 'get')
  const close = (time: number) => {
    now.mockReturnValue(time)
    GuideManager.handleClosedDlg(PANEL_ID.RecyleView)
    return takeOpened()
  }
  expect([close(2_000_000), close(3_800_000), close(3_800_001)]).toEqual([[REMINDER], [], [REMINDER]])
  open.add(FIRST)
  expect(close(9_000_000)).toEqual([])
  for (const card of [ATT.attr_huangjin_vip, ATT.attr_zuanshi_vip, ATT.attr_wangzhe_vip])
    GameAPI.me.critterData.setValue(card, 1)
  expect(close(9_900_000)).toEqual([`-${REMINDER}`])
})

test('the offer of double recycling rewards is shown again at certain times before its end', () => {
  let left = 86_000
  fillNow(hbManager, { getHBDoubleRightLeftTime: () => left })
  GuideManager.refreshDoubleRecycleBubble({ isFirst: true })
  expect(shown).toEqual([])
  pass(499)
  expect(shown).toEqual([])
  left = 85_500
  pass(1)
  expect(shown).toEqual([['redbagdoublebubble', 85_500_000]])
  left = 1800
  GuideManager.refreshDoubleRecycleBubble()
  expect([shown.length, offers.doubleRecycleBubbleTimerId]).toEqual([2, 0])
})

test('a call for help replaces an earlier one of the same player', () => {
  const call = (map: string, id: string) => GuideManager.updateFuLiBossXieZhu({ map, id, name: `<b>${id}` })
  call('m1', 'li')
  call('m1', 'wu')
  call('m1', 'wu')
  call('m2', 'li')
  const calls = () => GuideManager.getAssistYaoQingList().map(({ id, map_id }) => `${id} ${map_id}`)
  expect([calls(), shown.length]).toEqual([['wu m1', 'li m2'], 4])
  UserConfigManager.setConfig(UserConst.setAssistKey, 1)
  call('m3', 'li')
  expect([calls(), shown.length]).toEqual([['wu m1', 'li m2'], 4])
  GameAPI.me.critterData.setValue(ATT.net_fuliBossEnterCount, 1)
  call('m3', 'li')
  expect(calls()).toEqual(['wu m1', 'li m3'])
  // the call has ended
  call('', 'wu')
  expect(calls()).toEqual(['li m3'])
})
