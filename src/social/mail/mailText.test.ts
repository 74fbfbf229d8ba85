import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import texts from '../../../content/tables/MailCfg'
import { DataManager } from '../../config/DataManager'
import { COST_MONEY_TYPE } from '../../config/enums'
import { MyLog } from '../../core/MyLog'
import { moneyOf, textOf, titleOf } from './mailText'

/** A row whose text has two placeholders. */
const gift = { id: 'gift', content: 'p{2}送p{1}' }
beforeEach(() => DataManager.setTable('MailCfg', [...texts.entries, [gift.id, gift]] as never))
afterEach(() => vi.restoreAllMocks())

test.each([
  ['gift,1#花,2#云中君', '云中君送花'],
  // without values the placeholders stay; a part without "#" ends the values
  ['gift', gift.content],
  ['gift,x,2#云中君', gift.content],
  // markup in values is escaped
  ['gift,1#<img src=x>,2#a', 'a送&lt;img src=x&gt;'],
  // a text without a row
  ['江湖, 再见 <b>', '江湖, 再见 &lt;b&gt;'],
  ['', ''],
])('shows the text %j as %j', (msg, text) => expect(textOf(msg)).toBe(text))

test('shows a text without a row unchanged, and reports it', () => {
  const report = vi.spyOn(MyLog, 'error').mockImplementation(() => {})
  expect(textOf('none,1#a')).toBe('none,1#a')
  expect(report.mock.calls.length).toBe(1)
})

test('shows the title of the row that it names, and any other title literally', () => {
  expect(titleOf('mail_welcome')).toBe('青石城来信')
  expect(titleOf('你好')).toBe('你好')
})

test('sums up coins and charms, and no other money', () => {
  const list = [
    { kind: COST_MONEY_TYPE.MONEY_ALL, count: 1 },
    { kind: COST_MONEY_TYPE.MONEY, count: 10 },
    { kind: COST_MONEY_TYPE.GOLD_ALL, count: 100 },
    { kind: COST_MONEY_TYPE.GOLD, count: 1000 },
    { kind: COST_MONEY_TYPE.RONGYUBI, count: 10_000 },
  ]
  const [coins, charms] = moneyOf({ list } as never)
  expect(coins).toBe(11)
  expect(charms).toBe(1100)
})
