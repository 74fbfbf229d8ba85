import { afterEach, expect, test, vi } from 'vitest'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { NetAPI } from '../../core/net/NetAPI'
import { NewYearManager } from './NewYearManager'

afterEach(() => vi.restoreAllMocks())

test.each([
  ['empty if the server has sold the goods', 3, []],
  ['full if the server has not sold them', 2, ['a', 'a', 'b']],
])('after a lost answer the cart is %s', (_what, count, cart) => {
  vi.spyOn(NetAPI, 'sendMsgCallBack').mockImplementation((_id, _body, callback) =>
    (callback as (reply: undefined, result: number) => void)(undefined, NetAPI.LOST),
  )
  vi.spyOn(ActiveManager.instance, 'sendMsg').mockImplementation((_id, callback) =>
    callback?.(undefined, { count: '', list: [{ id: 'a', count }] } as never, 0),
  )
  const manager = new NewYearManager()
  for (const id of ['a', 'a', 'b']) manager.updateCart(id, 'add')
  manager.payCart('cart', { a: 2 })
  expect(manager.curCartList).toEqual(cart)
})
