import { expect, test } from 'vitest'
import { ACTIVE_STATUS, JOB } from '../../config/enums'
import { setPlayer } from '../../core/tables.fixture'
import { dayToShow, itemsOf, waitOf } from './firstDays'

const { Active_NotGet: locked, Active_CanGet: ready, Active_HasGet: claimed } = ACTIVE_STATUS
const RECHARGE = '真实充值任意金额即可领取3天豪礼'

// the states of the three gifts, the index of the day that is shown, and the text of each day
test.each([
  ['nothing was paid', [locked, locked, locked], 0, [RECHARGE, RECHARGE, RECHARGE]],
  ['the first gift can be claimed', [ready, locked, locked], 0, ['', '明日可领取', '第三日可领取']],
  ['the first gift was claimed', [claimed, locked, locked], 1, ['', '明日可领取', '第三日可领取']],
  ['all gifts can be claimed', [ready, ready, ready], 0, ['', '', '']],
  ['only the last gift is left', [claimed, claimed, ready], 2, ['', '', '']],
  ['all gifts were claimed', [claimed, claimed, claimed], 2, ['', '', '']],
])('the day that the window shows, and the texts of the days, when %s', (_what, statuses, shown, waits) => {
  expect(dayToShow(statuses)).toBe(shown)
  expect(statuses.map((_, day) => waitOf(statuses, day))).toEqual(waits)
})

test('a day shows five items, with the choice for the player’s job', () => {
  setPlayer({ job: JOB.FASHI })
  // the first item has an id for each job: warrior, mage, taoist
  const awardMagicPars: [string, number][] = ['a#b#c', '1', '2', '3', '4', '5', '6'].map(id => [id, 1])
  const gifts = itemsOf({ pid: 'kf_sc', id: 'kf_sc_1', awardMagicPars })
  expect(gifts.map(({ id }) => id)).toEqual(['b', '1', '2', '3', '4'])
})
