import { expect, test } from 'vitest'
import { ACTIVE_STATUS } from '../../config/enums'
import { player } from '../../core/tables.fixture'
import { dayToShow, giftsOf, waitOf } from './firstDays'

const { Active_NotGet: no, Active_CanGet: can, Active_HasGet: has } = ACTIVE_STATUS
const RECHARGE = '真实充值任意金额即可领取3天豪礼'

test.each([
  ['nothing was paid yet', [no, no, no], 0, [RECHARGE, RECHARGE, RECHARGE]],
  ['the first day waits', [can, no, no], 0, ['', '明日可领取', '第三日可领取']],
  ['the first day was had', [has, no, no], 1, ['', '明日可领取', '第三日可领取']],
  ['two days were missed', [can, can, can], 0, ['', '', '']],
  ['only the last one waits', [has, has, can], 2, ['', '', '']],
  ['all were had', [has, has, has], 2, ['', '', '']],
])('%s', (_what, statuses, shown, waits) => {
  expect(dayToShow(statuses)).toBe(shown)
  expect(statuses.map((_, day) => waitOf(statuses, day))).toEqual(waits)
})

test('a day shows five gifts, each that of the player’s job', () => {
  player({ job: 1 })
  const awardMagicPars: [string, number][] = ['a#b#c', '1', '2', '3', '4', '5', '6'].map(id => [id, 1])
  const gifts = giftsOf({ pid: 'kf_sc', id: 'kf_sc_1', awardMagicPars })
  expect(gifts.map(({ id }) => id)).toEqual(['b', '1', '2', '3', '4'])
})
