import { beforeEach, expect, test, vi } from 'vitest'
import { DataManager } from '../../config/DataManager'
import { COST_MONEY_TYPE } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { fillNow } from '../../engine/needs'
import { prefabs } from '../../engine/page/prefabs'
import { itemManager } from '../../needs/itemManager'
import { sysOpenManager } from '../../needs/sysOpenManager'
import { find, inMainScene, pass, seen } from '../../ui/notices/notices.fixture'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { SelfData } from '../../world/player/SelfData'
import type ShopBuyPanel from './ShopBuyPanelUI'
import { ShopManager } from './ShopManager'

inMainScene()

/** Purchases on their way: how many of what, and how to answer them. */
let asked: { bought: unknown; answer(result: number): void }[]

beforeEach(async () => {
  const goods = (shopId: string, type: number, more = {}) =>
    [
      shopId,
      {
        shopId,
        itemId: '7',
        itemCount: 1,
        moneyType: COST_MONEY_TYPE.MONEY_ALL,
        currPrice: 100,
        type,
        isShow: 1,
        ...more,
      },
    ] as const
  DataManager.setTable('ShopCfg', [
    goods('late', 1, { index: 2, oldPrice: 200 }),
    goods('few', 1, { index: 1, maxBuyCount: 10, personLimitMaxCount: 2 }),
    goods('charm', 2),
  ])
  GameAPI.selfData = Object.assign(new SelfData(), { level: 20 })
  vi.spyOn(GameAPI.selfData, 'allMoney', 'get').mockReturnValue(350)
  ShopManager.initShopData()
  asked = []
  vi.spyOn(NetAPI, 'sendMsgCallBack').mockImplementation(((_id: number, body: object, then: never) => {
    const left = { shopId: 'few', today: 0, all: -1, ever: -1 }
    const answer = (result: number) =>
      (then as (...args: unknown[]) => void)(result ? undefined : left, result)
    asked.push({ bought: Object.values(body), answer })
  }) as never)
  for (const name of ['ShopPanelUI', 'ShopBuyPanelUI']) await prefabs.load(`shop/${name}`)
})

const ui = () => UIManager.instance as UIManager
const press = (selector: string) => find(selector)[0]?.click()
const dialog = () => ui().getPanelByName<ShopBuyPanel>(PANEL_ID.ShopBuyPanel)

test('each page shows its goods once, whoever opens it and however often', () => {
  fillNow(sysOpenManager, { isOpenById: system => system !== 'so_chongzhi' })
  const page = () => [seen('.ShopPanelUI .title')[0], seen('.ShopPanelUI .GoodsCard').length]
  ui().showPanel(PANEL_ID.ShopPanel)
  // nothing is sold for honour, and gifts have no tab
  expect([page(), seen('.ShopPanelUI .tab')]).toEqual([
    ['商 城 · 元 宝', 2],
    ['元宝', '灵符'],
  ])
  expect(seen('.ShopPanelUI .limit')).toEqual(['今日限购：2/2', ''])
  for (const params of ['1', { tab: 1 }, 1]) ui().showPanel(PANEL_ID.ShopPanel, params)
  expect(page()).toEqual(['商 城 · 灵 符', 1])
  ui().showPanel(PANEL_ID.ShopPanel, 'none')
  expect(page()).toEqual(['商 城 · 元 宝', 2])
})

test('the dialog offers what may be bought, and a refusal lets the player try again', () => {
  ui().showPanel(PANEL_ID.ShopBuyPanel, 'few')
  const step = dialog()?.box.step
  if (!step) throw new Error('no dialog')
  step.value = 3
  expect([step.value, seen('.ShopBuyPanelUI [data-node=txtTotal]')]).toEqual([2, ['200']])
  // nor more than is of use
  const needed = vi.spyOn(itemManager, 'needFor').mockReturnValue(1)
  step.value = 3
  expect(step.value).toBe(1)
  needed.mockRestore()
  step.value = 2
  press('.ShopBuyPanelUI [data-node=btnBuy]')
  expect(asked.map(({ bought }) => bought)).toEqual([[2, 'few', 200]])
  asked[0]?.answer(5)
  press('.ShopBuyPanelUI [data-node=btnBuy]')
  asked[1]?.answer(0)
  pass(0.1)
  expect([asked.length, dialog(), ShopManager.dataMap.get('few')?.personLimitCount]).toEqual([
    2,
    undefined,
    0,
  ])
})

test('whoever has nothing is told by the server, and a caller may keep the dialog open', () => {
  vi.spyOn(GameAPI.me, 'allMoney', 'get').mockReturnValue(0)
  const callBack = vi.fn()
  ui().showPanel(PANEL_ID.ShopBuyPanel, { shopId: 'late', count: 5, notclosepanel: true, callBack })
  press('.ShopBuyPanelUI [data-node=btnBuy]')
  expect([asked[0]?.bought, seen('.ShopBuyPanelUI .bad')]).toEqual([[1, 'late', 100], ['x100']])
  asked[0]?.answer(0)
  expect([callBack.mock.calls.length, dialog() !== undefined]).toEqual([1, true])
})
