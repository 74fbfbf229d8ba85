import { beforeEach, expect, test, vi } from 'vitest'
import { DataManager } from '../../config/DataManager'
import { COST_MONEY_TYPE } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { fillNow } from '../../engine/needs'
import { prefabs } from '../../engine/page/prefabs'
import { itemManager } from '../../needs/itemManager'
import { msgManager } from '../../needs/msgManager'
import { sysOpenManager } from '../../needs/sysOpenManager'
import { find, inMainScene, pass, seen } from '../../ui/notices/notices.fixture'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { SelfData } from '../../world/player/SelfData'
import type ShopBuyPanel from './ShopBuyPanelUI'
import { ShopManager } from './ShopManager'

inMainScene()

/** The results of requests: an error code, or success. */
const [REFUSED, DONE] = [5, 0]
/** The requests to buy: `[count, row, price]`, and how to answer them. */
let requests: { bought: unknown; answer(result: number): void }[]

beforeEach(async () => {
  /** A row of the shop. `type` is the page: 1 for coins (元宝), 2 for charms (灵符). */
  const goods = (shopId: string, type: number, columns = {}) =>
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
        ...columns,
      },
    ] as const
  DataManager.setTable('ShopCfg', [
    goods('late', 1, { index: 2, oldPrice: 200 }),
    // the player can buy ten at once, but only two a day
    goods('few', 1, { index: 1, maxBuyCount: 10, personLimitMaxCount: 2 }),
    goods('charm', 2),
  ])
  GameAPI.selfData = Object.assign(new SelfData(), { level: 20 })
  vi.spyOn(GameAPI.selfData, 'allMoney', 'get').mockReturnValue(350)
  ShopManager.initShopData()
  requests = []
  vi.spyOn(NetAPI, 'sendMsgCallBack').mockImplementation(((_id: number, body: object, then: never) => {
    const left = { shopId: 'few', today: 0, all: -1, ever: -1 }
    const answer = (result: number) =>
      (then as (...args: unknown[]) => void)(result ? undefined : left, result)
    requests.push({ bought: Object.values(body), answer })
  }) as never)
  for (const name of ['ShopPanelUI', 'ShopBuyPanelUI']) await prefabs.load(`shop/${name}`)
})

const ui = () => UIManager.instance as UIManager
const press = (selector: string) => find(selector)[0]?.click()
const dialog = () => ui().getPanelByName<ShopBuyPanel>(PANEL_ID.ShopBuyPanel)

test('each page lists its goods once, however often it is opened and in whatever form a link names it', () => {
  // recharges are closed, since their page would have a third tab
  fillNow(sysOpenManager, { isOpenById: system => system !== 'so_chongzhi' })
  /** The title of the open page, and how many goods it lists. */
  const page = () => [seen('.ShopPanelUI .title')[0], seen('.ShopPanelUI .GoodsCard').length]
  ui().showPanel(PANEL_ID.ShopPanel)
  // the page for honour has no goods, and that for gifts never has a tab
  expect(page()).toEqual(['商 城 · 元 宝', 2])
  expect(seen('.ShopPanelUI .tab')).toEqual(['元宝', '灵符'])
  expect(seen('.ShopPanelUI .limit')).toEqual(['今日限购：2/2', ''])
  // all of these stand for the second page
  for (const params of ['1', { tab: 1 }, 1]) ui().showPanel(PANEL_ID.ShopPanel, params)
  expect(page()).toEqual(['商 城 · 灵 符', 1])
  // a page that doesn't exist
  ui().showPanel(PANEL_ID.ShopPanel, 'none')
  expect(page()).toEqual(['商 城 · 元 宝', 2])
})

test('the dialog limits the count, and can be used again after a refusal', () => {
  ui().showPanel(PANEL_ID.ShopBuyPanel, 'few')
  const step = dialog()?.box.step
  if (!step) throw new Error('no dialog')
  step.value = 3
  expect(step.value).toBe(2)
  expect(seen('.ShopBuyPanelUI [data-node=txtTotal]')).toEqual(['200'])
  // the player can use only one
  const needed = vi.spyOn(itemManager, 'needFor').mockReturnValue(1)
  step.value = 3
  expect(step.value).toBe(1)
  needed.mockRestore()
  step.value = 2
  press('.ShopBuyPanelUI [data-node=btnBuy]')
  expect(requests.map(({ bought }) => bought)).toEqual([[2, 'few', 200]])
  requests[0]?.answer(REFUSED)
  press('.ShopBuyPanelUI [data-node=btnBuy]')
  requests[1]?.answer(DONE)
  pass(0.1)
  expect(requests).toHaveLength(2)
  expect(dialog()).toBeUndefined()
  expect(ShopManager.dataMap.get('few')?.personLimitCount).toBe(0)
})

test('a purchase without enough money is left to the server to refuse; a caller may keep the dialog open', () => {
  vi.spyOn(GameAPI.me, 'allMoney', 'get').mockReturnValue(0)
  const callBack = vi.fn()
  ui().showPanel(PANEL_ID.ShopBuyPanel, { shopId: 'late', count: 5, notclosepanel: true, callBack })
  press('.ShopBuyPanelUI [data-node=btnBuy]')
  // the dialog has lowered the 5 to what the player can pay, but never goes below 1
  expect(requests[0]?.bought).toEqual([1, 'late', 100])
  expect(seen('.ShopBuyPanelUI .bad')).toEqual(['x100'])
  requests[0]?.answer(DONE)
  expect(callBack).toHaveBeenCalledOnce()
  expect(dialog()).toBeDefined()
})

test('any dialog closes with a notice if the answer was lost: the goods may be bought, and the next press buys more', () => {
  const showError = vi.fn()
  fillNow(msgManager, { showError })
  ui().showPanel(PANEL_ID.ShopBuyPanel, { shopId: 'few', notclosepanel: true })
  press('.ShopBuyPanelUI [data-node=btnBuy]')
  expect(dialog()).toBeDefined()
  requests[0]?.answer(NetAPI.LOST)
  expect(dialog()).toBeUndefined()
  expect(showError).toHaveBeenCalledExactlyOnceWith('e_answer_lost')
})
