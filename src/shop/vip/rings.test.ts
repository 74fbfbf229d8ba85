import { beforeEach, expect, test, vi } from 'vitest'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { GuideManager } from '../../tasks/guide/GuideManager'
import { useWorld } from '../../world/map/world.fixture'
import { isRingDue } from './rings'

useWorld()
beforeEach(() =>
  DataManager.setTable(
    'VipCfg',
    [1, 2].map(lv => [`2_${lv}`, { type: 2, lv, name: '魂环', needGold: 100 * lv }]),
  ),
)

test('each ring that one can pay for is told of once, however often coins come in', () => {
  const show = vi.spyOn(GuideManager, 'showGuide').mockReturnValue(undefined)
  const ask = (gold: number) => {
    GameAPI.me.gold = gold
    return [isRingDue(), show.mock.calls.length]
  }
  expect([ask(99), ask(100), ask(150)]).toEqual([
    [false, 0],
    [true, 1],
    [true, 1],
  ])
  GameAPI.setPlayerValue(ATT.attr_hunhuan_lv, 1)
  expect([ask(150), ask(200)]).toEqual([
    [false, 1],
    [true, 2],
  ])
})
