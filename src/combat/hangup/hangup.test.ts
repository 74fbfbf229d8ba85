import { beforeEach, expect, test, vi } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { UserConst } from '../../config/UserConst'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { PopManager } from '../../ui/questions/PopManager'
import { useWorld } from '../../world/map/world.fixture'
import { chooseMaps, chosenMaps, claim, isDue, statusOf, timeText } from './hangup'

useWorld()

const HOUR = 3_600_000
const setState = (tried: 0 | 1, days: number, open: 0 | 1, time = 0) => {
  const values = {
    [ATT.guaJiExperienced]: tried,
    [ATT.guijiday]: days,
    [ATT.guajiTimeLingQu]: open,
    [ATT.guajiTime]: String(time),
  }
  for (const [att, value] of Object.entries(values)) GameAPI.me.critterData.setValue(Number(att), value)
}

let sent: [id: number, body: unknown][]
let result: number
beforeEach(() => {
  sent = []
  result = 0
  vi.spyOn(NetAPI, 'sendMsgCallBack').mockImplementation((id, body, done) => {
    sent.push([id, body])
    ;(done as (reply: unknown, result: number) => void)({ time: `${8 * HOUR}` }, result)
  })
})

test.each([
  [1, 0, 1, 'try', '免费领取一次'],
  [0, 30, 1, 'claim', '00时00分'],
  [0, 4, 0, 'claimed', '00时00分'],
  [0, 3, 0, 'renew', '00时00分'],
  [0, 0, 0, 'buy', '开通云挂机卡'],
] as const)(
  'with trial %i, %i days of the card and claim %i, the next step is "%s" and the text contains "%s"',
  (tried, days, open, next, text) => {
    setState(tried, days, open)
    expect(statusOf().next).toBe(next)
    expect(timeText()).toContain(text)
  },
)

test('a claim chooses the hardest open map for a player who has chosen none', () => {
  setState(0, 30, 1)
  Object.assign(GameAPI.me, { level: 25 })
  expect(isDue()).toBe(true)
  claim()
  expect(sent).toEqual([
    [ProtoId.C_31, { map: 'm1041', isUsual: true }],
    [ProtoId.C_33, null],
  ])
  expect([chosenMaps(), statusOf().time]).toEqual([['m1041'], 8 * HOUR])
})

test.each([
  [16 * HOUR, 0],
  [16 * HOUR + 1, 1],
])(
  'with %i ms left the player is warned %i times that time above the maximum of a day is lost',
  (time, count) => {
    const ask = vi.spyOn(PopManager, 'openPop').mockReturnValue()
    setState(0, 30, 1, time)
    claim()
    expect(ask).toHaveBeenCalledTimes(count)
  },
)

test('the choice of maps only changes if the server accepts it', () => {
  UserConfigManager.setConfig(UserConst.botGameMap, 'm1')
  result = -1
  const done = vi.fn()
  for (const maps of [[], ['m1', 'm2']]) chooseMaps(maps, done)
  expect([chosenMaps(), done.mock.calls]).toEqual([['m1'], [[false], [false]]])
  result = 0
  chooseMaps(['m1', 'm2'], done)
  expect([sent.at(-1), chosenMaps()]).toEqual([
    [ProtoId.C_31, { map: 'm1&m2' }],
    ['m1', 'm2'],
  ])
})
