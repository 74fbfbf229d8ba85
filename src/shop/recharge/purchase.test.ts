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

/** The id of the recharge for 60 charms. */
const SIXTY_CHARMS = 1
/** Seconds after which the client has surely connected again. */
const RECONNECTED = 15

test('a recharge is paid out once despite double clicks, cancelled payments and lost connections', async () => {
  const { game, player, pass, breakConnection } = await playGame(JOB.FASHI, {
    level: systems.so_chongzhi.opens,
  })
  globalThis.platform = new TestPlatform()
  Pfconst.payUrl = '/pay'
  /** The question of the payment, the only window that opens here. */
  let openQuestion: PopRequest | undefined
  const questions: string[] = []
  // a window manager that only keeps the question, and ignores all else
  const windows: Partial<UIManager> = {
    checkPanelIsOpend: id => id === PANEL_ID.CommonPop && openQuestion !== undefined,
    showPanel(id, request) {
      if (id !== PANEL_ID.CommonPop) return
      openQuestion = request as PopRequest
      questions.push(openQuestion.msg)
    },
  }
  UIManager.instance = new Proxy(windows, {
    get: (own, name) => own[name as 'showPanel'] ?? (() => undefined),
  }) as UIManager
  const showError = vi.spyOn(MsgManager, 'showErrorText').mockReturnValue()
  let isCashierOnline = true
  vi.spyOn(HttpUtil, 'fetch').mockImplementation(async address => {
    const { pathname, searchParams } = new URL(address, 'http://here')
    return isCashierOnline ? Response.json(serve(game, pathname, searchParams, '')) : Response.error()
  })
  const bought = vi.fn()
  const owner = {}
  EventUtils.instance.on(EventType.RECHARGE_SUCCESS, bought, owner)
  /** The player's charms, as the client shows them and as the server has them. */
  const gold = () => [Number(GameAPI.getPlayerValue(ATT.attr_gold)), player.role.gold ?? 0]
  const answer = async (choice: 'pay' | 'give up') => {
    const question = openQuestion
    openQuestion = undefined
    expect(question?.msg).toContain('本机试玩，不会产生任何费用')
    if (choice === 'pay') question?.sureFunc()
    else question?.cancellFunc?.()
    await new Promise(done => setImmediate(done))
    await pass(1)
  }
  /** Orders 60 charms. */
  const order = async () => {
    RechargeManager.sendRecharge(SIXTY_CHARMS)
    await pass(1)
  }

  // two clicks in a row open one question
  RechargeManager.sendRecharge(SIXTY_CHARMS)
  RechargeManager.sendRecharge(SIXTY_CHARMS)
  await pass(1)
  expect(questions).toHaveLength(1)
  await answer('give up')
  expect(gold()).toEqual([0, 0])

  // the order is lost with the connection, and the player tries again
  RechargeManager.sendRecharge(SIXTY_CHARMS)
  breakConnection()
  await pass(RECONNECTED)
  await order()
  await answer('pay')
  expect(gold()).toEqual([60, 60])
  expect(bought).toHaveBeenCalledTimes(1)

  // the payment is made while the connection is broken
  await order()
  breakConnection()
  await answer('pay')
  await pass(RECONNECTED)
  expect(gold()).toEqual([120, 120])
  expect(bought).toHaveBeenCalledTimes(2)

  // the payment service doesn't answer
  await order()
  isCashierOnline = false
  await answer('pay')
  expect(showError).toHaveBeenLastCalledWith('支付未完成，请稍后重试')
  expect(gold()).toEqual([120, 120])

  EventUtils.instance.offTarget(owner)
  globalThis.platform = undefined
  UIManager.instance = null
  Pfconst.payUrl = ''
})
