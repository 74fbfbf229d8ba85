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
test.each<[mode: ATTACK_MODE, own: Values, other: Values, relation: PK_RELATION]>([
  [ATTACK_MODE.ALL, {}, { [level]: 70 }, FRIEND],
  [ATTACK_MODE.ALL, {}, {}, ENEMY],
  [ATTACK_MODE.PEACE, {}, {}, NEUTRAL],
  [ATTACK_MODE.SERVER, {}, {}, NEUTRAL],
  [ATTACK_MODE.PEACE, { [group]: 'a' }, { [group]: 'a' }, FRIEND],
  [ATTACK_MODE.PEACE, { [group]: 'a' }, {}, ENEMY],
  [ATTACK_MODE.GOODBAD, {}, {}, NEUTRAL],
  [ATTACK_MODE.GOODBAD, {}, { [kills]: 3 }, ENEMY],
  [ATTACK_MODE.GOODBAD, {}, { [ATT.net_chengMing]: 1 }, ENEMY],
  [ATTACK_MODE.FAMLIY, {}, {}, ENEMY],
  [ATTACK_MODE.SP_FAMILY_12, { [guild]: 'g' }, { [guild]: 'g' }, FRIEND],
  [ATTACK_MODE.TEAM, {}, {}, ENEMY],
  [ATTACK_MODE.TEAM, { [team]: 't' }, { [team]: 't' }, FRIEND],
])(
  'in mode %i, with own attributes %j, a player with %j has the relation %i',
  (mode, self, other, relation) => {
    // a map whose row names no modes allows all of them
    Object.assign(GameAPI.me, { attackMode: mode, curMapId: 'anywhere' })
    setOwn(self)
    expect(MapManager.getInstance().getPkRelation(dataOf({ [level]: 200, ...other }))).toBe(relation)
  },
)

test('beginners have no enemies', () => {
  Object.assign(GameAPI.me, { level: 70, attackMode: ATTACK_MODE.ALL })
  expect(MapManager.getInstance().getPkRelation(dataOf({ [level]: 200 }))).toBe(FRIEND)
})

test.each<[monster: Values, relation: PK_RELATION]>([
  [{}, ENEMY],
  [{ [group]: 'yewai' }, FRIEND],
  [{ [group]: 'ours' }, FRIEND],
  [{ [group]: 'theirs', [ATT.net_owner_id]: 'me' }, ENEMY],
  [{ [ATT.net_owner_id]: 'me' }, FRIEND],
  [{ [ATT.net_not_selected]: true }, FRIEND],
])('a monster with %j has the relation %i', (monster, relation) => {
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
    [ATT.net_dead]: true,
  })
  GameAPI.me.attackMode = ATTACK_MODE.ALL
  EventUtils.instance.emit(EventType.PKMODE_CHANGE, ATTACK_MODE.ALL)
  expect(other.getAttValue(ATT.net_pk_relation)).toBe(ENEMY)
  expect(other.getAttValue(ATT.net_hide)).toBe(false)
  expect(recorded.map(([name]) => name)).not.toContain(EventType.ADD_ENEMY)
  expect(recorded.at(-1)).toEqual([EventType.PK_RELATION_CHANGE])
})

test('the nearest enemy is alive, visible and can be selected', () => {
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

test('the player’s death opens the revival window, except in a battle without lives left', () => {
  const windows = { showPanel: vi.fn(), closePanel: vi.fn(), isOpened: vi.fn(() => false) }
  vi.spyOn(UIManager, 'instance', 'get').mockReturnValue(windows as never)
  const manager = MapManager.getInstance()
  manager.critterDie('me', 'killer')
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
