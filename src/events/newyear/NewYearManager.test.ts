import { afterEach, expect, test, vi } from 'vitest'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { NetAPI } from '../../core/net/NetAPI'
import { NewYearManager } from './NewYearManager'

afterEach(() => vi.restoreAllMocks())

/** How many pieces of `a` the player had bought before. */
const BOUGHT_BEFORE = 2
// how many pieces of `a` he has bought when the client asks again, and what is in the cart then
test.each([
  ['empty if the server has sold the goods', BOUGHT_BEFORE + 2, []],
  ['full if the server has not sold them', BOUGHT_BEFORE, ['a', 'a', 'b']],
])('after a lost answer the cart is %s', (_what, count, cart) => {
  vi.spyOn(NetAPI, 'sendMsgCallBack').mockImplementation((_id, _body, callback) =>
    (callback as (reply: undefined, result: number) => void)(undefined, NetAPI.LOST),
  )
  vi.spyOn(ActiveManager.instance, 'sendMsg').mockImplementation((_id, callback) =>
    callback?.(undefined, { count: '', list: [{ id: 'a', count }] } as never, 0),
  )
  const manager = new NewYearManager()
  for (const id of ['a', 'a', 'b']) manager.updateCart(id, 'add')
  manager.payCart('cart', { a: BOUGHT_BEFORE })
  expect(manager.curCartList).toEqual(cart)
})
