import { expect, test, vi } from 'vitest'
import { ATT } from '../../config/ATT'
import { ATTACK_MODE, PK_RELATION } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { battleManager } from '../../needs/battleManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { MapManager } from '../map/MapManager'
import { changeSetting, recorded, recordedOf, useWorld } from '../map/world.fixture'
import { CritterType } from './CritterConst'
import { dataOf } from './CritterData'
import { CritterManager } from './CritterManager'
import { message } from './messages.fixture'

useWorld()

const { ENEMY, FRIEND, NEUTRAL } = PK_RELATION
type Values = Parameters<typeof dataOf>[0]
const setOwn = (values: Values) => {
  for (const [att, value] of Object.entries(values)) GameAPI.setPlayerValue(Number(att), value)
}
const add = (id: string, type: CritterType, values: Values = {}) =>
  CritterManager.instance.addCritter(id, dataOf({ [ATT.net_type]: type, [ATT.net_chrId]: id, ...values }))

const { net_group: group, net_guild_id: guild, net_teamid: team, net_pkvalue: kills, net_level: level } = ATT

// The player has level 100, and the other one 200 if nothing else is said. Up to level 70 players are beginners, whom
// nobody can attack.
test.each<[other: string, mode: ATTACK_MODE, own: Values, others: Values, relation: PK_RELATION]>([
  ['a beginner', ATTACK_MODE.ALL, {}, { [level]: 70 }, FRIEND],
  ['anybody in the mode against all', ATTACK_MODE.ALL, {}, {}, ENEMY],
  ['anybody in peace', ATTACK_MODE.PEACE, {}, {}, NEUTRAL],
  ['anybody in the mode for servers', ATTACK_MODE.SERVER, {}, {}, NEUTRAL],
  ['a player of the same side', ATTACK_MODE.PEACE, { [group]: 'a' }, { [group]: 'a' }, FRIEND],
  ['a player of another side, even in peace', ATTACK_MODE.PEACE, { [group]: 'a' }, {}, ENEMY],
  ['an innocent player in the mode against murderers', ATTACK_MODE.GOODBAD, {}, {}, NEUTRAL],
  ['a murderer in that mode', ATTACK_MODE.GOODBAD, {}, { [kills]: 3 }, ENEMY],
  ['an attacker in that mode', ATTACK_MODE.GOODBAD, {}, { [ATT.net_chengMing]: 1 }, ENEMY],
  ['a stranger in the mode for guilds, without guilds', ATTACK_MODE.FAMLIY, {}, {}, ENEMY],
  ['a member of the same guild', ATTACK_MODE.SP_FAMILY_12, { [guild]: 'g' }, { [guild]: 'g' }, FRIEND],
  ['a stranger in the mode for teams, without teams', ATTACK_MODE.TEAM, {}, {}, ENEMY],
  ['a member of the same team', ATTACK_MODE.TEAM, { [team]: 't' }, { [team]: 't' }, FRIEND],
])('the relation of %s', (_, mode, own, others, relation) => {
  // a map whose row names no modes allows all of them
  Object.assign(GameAPI.me, { attackMode: mode, curMapId: 'anywhere' })
  setOwn(own)
  expect(MapManager.getInstance().getPkRelation(dataOf({ [level]: 200, ...others }))).toBe(relation)
})

test('beginners have no enemies', () => {
  Object.assign(GameAPI.me, { level: 70, attackMode: ATTACK_MODE.ALL })
  expect(MapManager.getInstance().getPkRelation(dataOf({ [level]: 200 }))).toBe(FRIEND)
})

// the player is on the side "ours"
test.each<[monster: string, values: Values, relation: PK_RELATION]>([
  ['a usual monster', {}, ENEMY],
  ['a harmless monster', { [group]: 'yewai' }, FRIEND],
  ['a monster of the player’s side', { [group]: 'ours' }, FRIEND],
  ['a monster of another side, even if he owns it', { [group]: 'theirs', [ATT.net_owner_id]: 'me' }, ENEMY],
  ['the player’s own creature', { [ATT.net_owner_id]: 'me' }, FRIEND],
  ['a monster that can’t be selected', { [ATT.net_not_selected]: true }, FRIEND],
])('the relation of %s', (_, monster, relation) => {
  setOwn({ [group]: 'ours' })
  expect(MapManager.getInstance().getMonsterRelation(dataOf(monster))).toBe(relation)
})

test('a new attack mode turns players into enemies, and shows hidden ones', () => {
  MapManager.getInstance()
  changeSetting('blockPlayer', 1)
  const other = add('p', CritterType.PLAYER, {
    [level]: 200,
    [ATT.net_pk_relation]: NEUTRAL,
    [ATT.net_hide]: true,
    // he may be revived
    [ATT.net_dead]: true,
  })
  GameAPI.me.attackMode = ATTACK_MODE.ALL
  EventUtils.instance.emit(EventType.PKMODE_CHANGE, ATTACK_MODE.ALL)
  expect(other.getAttValue(ATT.net_pk_relation)).toBe(ENEMY)
  expect(other.getAttValue(ATT.net_hide)).toBe(false)
  // one event reports the change for all players
  expect(recorded.map(([name]) => name)).not.toContain(EventType.ADD_ENEMY)
  expect(recorded.at(-1)).toEqual([EventType.PK_RELATION_CHANGE])
})

test('the nearest enemy is alive and can be selected', () => {
  // the player is in column 60, and enemies count up to 10 cells away
  const monster = (id: string, x: number, values: Values = {}) =>
    add(id, CritterType.MONSTER, { [ATT.net_x]: x, [ATT.net_y]: 66, [ATT.net_pk_relation]: ENEMY, ...values })
  monster('dead', 60, { [ATT.net_dead]: true })
  monster('scenery', 61, { [ATT.net_not_selected]: true })
  monster('friend', 61, { [ATT.net_pk_relation]: FRIEND })
  monster('far', 64)
  monster('near', 57)
  monster('out', 71)
  expect(MapManager.getInstance().getNearEnemy()?.id).toBe('near')
  expect(MapManager.getInstance().getNearEnemy(CritterType.PLAYER)).toBeNull()
})

test('a dead figure is no longer a target, even if it isn’t on the map', () => {
  const { me } = GameAPI
  Object.assign(me, { targetId: 'm', attackTargetId: 'm', followTargetId: 'other' })
  MapManager.getInstance().critterDie('m')
  expect(me.targetId).toBeNull()
  expect(me.attackTargetId).toBeNull()
  expect(me.followTargetId).toBe('other')
  expect(recorded).toEqual([[EventType.CRITTER_DEAD, 'm']])
})

function mockWindows() {
  const windows = { showPanel: vi.fn(), closePanel: vi.fn(), isOpened: vi.fn(() => false) }
  vi.spyOn(UIManager, 'instance', 'get').mockReturnValue(windows as never)
  return windows
}

test('the player’s death opens the revival window, except in a battle without lives left', () => {
  const windows = mockWindows()
  const manager = MapManager.getInstance()
  manager.critterDie('me', 'killer')
  // the server reports the death once more
  windows.isOpened.mockReturnValue(true)
  manager.critterDie('me')
  expect(windows.showPanel.mock.calls).toEqual([[PANEL_ID.RelivePanel, 'killer']])
  recorded.length = 0

  vi.spyOn(battleManager, 'lifeCount').mockReturnValue(0)
  // a map on which players have a number of lives
  GameAPI.me.curMapId = 'm25011'
  manager.critterDie('me')
  expect(windows.showPanel).toHaveBeenCalledTimes(1)
  expect(recordedOf(EventType.CRITTER_DEAD)).toEqual([])
})

test('the player’s revival closes the revival window, and gives him his place and life', () => {
  const windows = mockWindows()
  const manager = MapManager.getInstance()
  manager.critterDie('me')
  manager.critterReliveResp(message('ReliveResp', { id: 'me', curHp: 5, maxHp: 9, x: 50, y: 51 }))
  expect(windows.closePanel).toHaveBeenCalledWith(PANEL_ID.RelivePanel)
  expect(GameAPI.self?.isDead()).toBe(false)
  expect(GameAPI.self?.logicX).toBe(50)
  expect(GameAPI.getPlayerValue(ATT.net_hp)).toBe(5)
  expect(recorded.slice(-2)).toEqual([
    [EventType.SELF_HURTED, 'me'],
    [EventType.CRITTER_RELIVE, 'me'],
  ])
})

test('a dead monster can be moved and change sides', () => {
  const monster = add('m', CritterType.MONSTER)
  const moved = message('ReliveResp', { id: 'm', x: 3, y: 4, death: 1, group: 'theirs' })
  MapManager.getInstance().critterReliveResp(moved)
  expect(monster.isDead()).toBe(true)
  expect(monster.logicX).toBe(3)
  expect(recordedOf(EventType.CRITTER_RELIVE)).toEqual([])
  expect(monster.getAttValue(ATT.net_pk_relation)).toBe(ENEMY)
})
