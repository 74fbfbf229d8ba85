import { beforeEach, expect, test, vi } from 'vitest'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { GuideManager } from '../../tasks/guide/GuideManager'
import { useWorld } from '../../world/map/world.fixture'
import { MembershipType } from './rights'
import { updateRingHint } from './rings'

useWorld()
// the first ring costs 100 charms, and the second one 200
beforeEach(() =>
  DataManager.setTable(
    'VipCfg',
    [1, 2].map(lv => [`2_${lv}`, { type: MembershipType.SOUL_RING, lv, name: '魂环', needGold: 100 * lv }]),
  ),
)

test('each ring that the player can pay for is announced once, however often his money changes', () => {
  const showGuide = vi.spyOn(GuideManager, 'showGuide').mockReturnValue(undefined)
  /** Whether a ring is due when the player has this many charms, and how many guides were shown so far. */
  const dueWith = (gold: number) => {
    GameAPI.me.gold = gold
    return [updateRingHint(), showGuide.mock.calls.length]
  }
  expect(dueWith(99)).toEqual([false, 0])
  expect(dueWith(100)).toEqual([true, 1])
  expect(dueWith(150)).toEqual([true, 1])
  // the player has bought the first ring
  GameAPI.setPlayerValue(ATT.attr_hunhuan_lv, 1)
  expect(dueWith(150)).toEqual([false, 1])
  expect(dueWith(200)).toEqual([true, 2])
})
