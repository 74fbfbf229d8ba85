import { beforeEach, expect, test, vi } from 'vitest'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { JOB, PK_RELATION } from '../../config/enums'
import { UserConst } from '../../config/UserConst'
import { GameAPI } from '../../core/GameAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { BATTLE_MAP } from '../../world/map/mapIds'
import { addMonster, addPlayer, addRival, type Fight, useFights } from '../fights.fixture'
import { attack, firstTab, idsOf, MONSTERS, PLAYERS } from './near'
import { canCapture, inPercent, isCapturedAutomatically, titleOf } from './targetShow'

useFights()
let fight: Fight
beforeEach(() => {
  fight = addPlayer(JOB.ZHANSHI, ['10000001'])
})

test('percentages are rounded up', () => {
  expect([0, 0.005, 0.07, 0.2, 0.2001, 1].map(inPercent)).toEqual(['0%', '1%', '7%', '20%', '21%', '100%'])
})

test('a monster that looks like a player is named like a player', () => {
  const name = { [ATT.net_name]: '12.阿飞', [ATT.net_level]: 80, [ATT.net_job]: -1 }
  expect(titleOf(addMonster('wolf', 21, 20, { ...name, [ATT.net_name]: '灰狼' }))).toBe('80级 灰狼')
  expect(titleOf(addMonster('twin', 21, 20, { ...name, [ATT.net_job]: 1 }))).toMatch(/^80级 .*阿飞$/)
  expect(titleOf(addRival('ann', 21, 20, { ...name, [ATT.net_zslevel]: 2 }))).toMatch(/^2转 80级 .*阿飞$/)
})

test.each([
  [20, 100, true],
  [21, 100, false],
  [0, 100, false],
  [20_000_000, 900_000_000, false],
  [19_999_999, 900_000_000, true],
])('with %s of %s life a monster’s soul can be captured: %s', (hp, most, can) => {
  vi.spyOn(DataManager, 'getData').mockReturnValue({ isshehun: 1 } as never)
  expect(canCapture(addMonster('wolf', 21, 20, { [ATT.net_hp]: hp, [ATT.net_maxhp]: most }))).toBe(can)
})

test('souls are captured automatically from the level that the player has set', () => {
  const wolf = addMonster('wolf', 21, 20, { [ATT.net_level]: 400 })
  expect(isCapturedAutomatically(wolf)).toBe(false)
  UserConfigManager.userConfig.set(UserConst.autoSheHun, 1)
  const results = [0, 1, 2, 3, 4].map(option => {
    UserConfigManager.userConfig.set(UserConst.autoSheHunLv, option)
    return isCapturedAutomatically(wolf)
  })
  expect(results).toEqual([true, true, true, false, false])
})

test('the lists contain nearby figures that are visible and can be selected and attacked', () => {
  expect(firstTab()).toBe(PLAYERS)
  addMonster('wolf', 30, 20)
  addMonster('far', 31, 20)
  addMonster('dead', 21, 20, { [ATT.net_hp]: 0 })
  addMonster('hidden', 21, 20, { [ATT.attr_yinshen]: 1 })
  addMonster('apart', 21, 20, { [ATT.net_not_selected]: true })
  addRival('friend', 21, 20, { [ATT.net_pk_relation]: PK_RELATION.FRIEND })
  expect([idsOf(PLAYERS), idsOf(MONSTERS), firstTab()]).toEqual([[], ['wolf'], MONSTERS])
  addRival('ann', 21, 20)
  expect([idsOf(PLAYERS), firstTab()]).toEqual([['ann'], PLAYERS])
  fight.data.targetId = 'wolf'
  expect(firstTab()).toBe(MONSTERS)
  fight.data.curMapId = BATTLE_MAP
  expect([idsOf(PLAYERS), idsOf(MONSTERS)]).toEqual([['wolf', 'ann'], []])
})

test('selecting a monster starts an automatic fight, selecting a player does not', () => {
  addMonster('wolf', 21, 20)
  addRival('ann', 21, 20)
  const state = () => [GameAPI.me.targetId, GameAPI.me.isAutoFighting]
  expect([attack('ann'), ...state()]).toEqual([true, 'ann', false])
  expect([attack('wolf'), ...state()]).toEqual([true, 'wolf', true])
  expect([attack('gone'), ...state()]).toEqual([false, 'wolf', true])
})
