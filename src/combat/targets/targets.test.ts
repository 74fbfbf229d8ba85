import { beforeEach, expect, test, vi } from 'vitest'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { JOB, PK_RELATION } from '../../config/enums'
import { UserConst } from '../../config/UserConst'
import { GameAPI } from '../../core/GameAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { BATTLE_MAP } from '../../world/map/mapIds'
import { addMonster, addPlayer, addRival, type Fight, useFights } from '../fights.fixture'
import { SKILL } from '../skills/skills.fixture'
import { attack, firstTab, idsOf, MONSTERS, PLAYERS } from './near'
import { canCapture, inPercent, isCapturedAutomatically, titleOf } from './targetShow'

useFights()
let fight: Fight
beforeEach(() => {
  fight = addPlayer(JOB.ZHANSHI, [SKILL.slash])
})

test('percentages are rounded up', () => {
  expect([0, 0.005, 0.07, 0.2, 0.2001, 1].map(inPercent)).toEqual(['0%', '1%', '7%', '20%', '21%', '100%'])
})

test('a monster that looks like a player is named like a player', () => {
  const level = { [ATT.net_level]: 80 }
  // full names of players begin with their server
  const player = { ...level, [ATT.net_name]: '12.阿飞', [ATT.net_job]: JOB.FASHI }
  const withoutJob = { ...level, [ATT.net_name]: '灰狼', [ATT.net_job]: -1 }
  expect(titleOf(addMonster('wolf', 21, 20, withoutJob))).toBe('80级 灰狼')
  expect(titleOf(addMonster('twin', 21, 20, player))).toMatch(/^80级 .*阿飞$/)
  const rebirths = { [ATT.net_zslevel]: 2 }
  expect(titleOf(addRival('ann', 21, 20, { ...player, ...rebirths }))).toMatch(/^2转 80级 .*阿飞$/)
})

test.each([
  [20, 100, true],
  [21, 100, false],
  [0, 100, false],
  // strong monsters need less than 20 million, too
  [20_000_000, 900_000_000, false],
  [19_999_999, 900_000_000, true],
])('with %s of %s life a monster’s soul can be captured: %s', (hp, maxHp, can) => {
  vi.spyOn(DataManager, 'getData').mockReturnValue({ isshehun: 1 } as never)
  expect(canCapture(addMonster('wolf', 21, 20, { [ATT.net_hp]: hp, [ATT.net_maxhp]: maxHp }))).toBe(can)
})

test('souls are captured automatically from the level that the player has set', () => {
  const wolf = addMonster('wolf', 21, 20, { [ATT.net_level]: 400 })
  expect(isCapturedAutomatically(wolf)).toBe(false)
  UserConfigManager.userConfig.set(UserConst.autoSheHun, 1)
  const capturedFrom = (option: number) => {
    UserConfigManager.userConfig.set(UserConst.autoSheHunLv, option)
    return isCapturedAutomatically(wolf)
  }
  // the options are any level, 275, 375, 475 and 575
  expect([0, 1, 2].map(capturedFrom)).toEqual([true, true, true])
  expect([3, 4].map(capturedFrom)).toEqual([false, false])
})

test('the lists contain nearby figures that are visible and can be selected and attacked', () => {
  expect(firstTab()).toBe(PLAYERS)
  addMonster('wolf', 30, 20)
  // more than ten cells away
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
  // in the arena they share one list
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
