import { expect, test, vi } from 'vitest'
import { systems } from '../../../content/systems'
import { serve } from '../../../server/http/services'
import { playGame } from '../../app/game.fixture'
import { ATT } from '../../config/ATT'
import { JOB } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { TestPlatform } from '../../platform/channel/adapters'
import { HttpUtil } from '../../platform/channel/HttpUtil'
import { Pfconst } from '../../platform/channel/Pfconst'
import { MsgManager } from '../../ui/notices/MsgManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import type { PopRequest } from '../../ui/questions/PopManager'
import { RechargeManager } from './RechargeManager'

test('a purchase survives impatient fingers, second thoughts and broken lines', async () => {
  const { game, player, pass, cut } = await playGame(JOB.FASHI, { level: systems.so_chongzhi.opens })
  globalThis.platform = new TestPlatform()
  Pfconst.payUrl = '/pay'
  // the only window: the payment's question
  let open: PopRequest | undefined
  const asked: string[] = []
  const windows: Partial<UIManager> = {
    checkPanelIsOpend: id => id === PANEL_ID.CommonPop && open !== undefined,
    showPanel(id, request) {
      if (id !== PANEL_ID.CommonPop) return
      open = request as PopRequest
      asked.push(open.msg)
    },
  }
  UIManager.instance = new Proxy(windows, {
    get: (own, name) => own[name as 'showPanel'] ?? (() => undefined),
  }) as UIManager
  const said = vi.spyOn(MsgManager, 'showErrorText').mockReturnValue()
  let isThere = true
  vi.spyOn(HttpUtil, 'fetch').mockImplementation(async address => {
    const { pathname, searchParams } = new URL(address, 'http://here')
    return isThere ? Response.json(serve(game, pathname, searchParams, '')) : Response.error()
  })
  const bought = vi.fn()
  const owner = {}
  EventUtils.instance.on(EventType.RECHARGE_SUCCESS, bought, owner)
  const gold = () => [Number(GameAPI.getPlayerValue(ATT.attr_gold)), player.role.gold ?? 0]
  const answer = async (choice: 'pay' | 'give up') => {
    const question = open
    open = undefined
    expect(question?.msg).toContain('本机试玩，不会产生任何费用')
    if (choice === 'pay') question?.sureFunc()
    else question?.cancellFunc?.()
    await new Promise(done => setImmediate(done))
    await pass(1)
  }
  const order = async () => {
    RechargeManager.sendRecharge(1)
    await pass(1)
  }

  RechargeManager.sendRecharge(1)
  RechargeManager.sendRecharge(1)
  await pass(1)
  expect(asked).toHaveLength(1)
  await answer('give up')
  expect(gold()).toEqual([0, 0])

  // the order never reaches the server, and the player tries again
  RechargeManager.sendRecharge(1)
  cut()
  await pass(15)
  await order()
  await answer('pay')
  expect([gold(), bought.mock.calls.length]).toEqual([[60, 60], 1])

  // paid while the line is broken
  await order()
  cut()
  await answer('pay')
  await pass(15)
  expect([gold(), bought.mock.calls.length]).toEqual([[120, 120], 2])

  // the payment doesn't answer
  await order()
  isThere = false
  await answer('pay')
  expect(said).toHaveBeenLastCalledWith('支付未完成，请稍后重试')
  expect(gold()).toEqual([120, 120])

  EventUtils.instance.offTarget(owner)
  globalThis.platform = undefined
  UIManager.instance = null
  Pfconst.payUrl = ''
})
