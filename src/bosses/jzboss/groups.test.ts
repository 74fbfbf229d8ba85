import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { SelfData } from '../../world/player/SelfData'
import { ALIVE, aliveOf, BossPage, byAccess, groupsOf, mapsOf, type PageRules } from './groups'

const rare: PageRules = { tabType: BossPage.RARE, isLocal: true, countsKills: true }
const FALLEN = 2
/** The day of the server on which the map m4 closes. */
const CLOSING_DAY = 10
let day = 1

beforeEach(() => {
  GameAPI.selfData = Object.assign(new SelfData(), { level: 20 })
  vi.spyOn(ServerTimeUtils, 'getOpenServerDay').mockImplementation(() => day)
  const table = (name: string, rows: object[]) =>
    DataManager.setTable(name as never, rows.map(row => [(row as { id: string }).id, row]) as never)
  table('MapCfg', [
    { id: 'm1', index: 2 },
    { id: 'm2', index: 1 },
    { id: 'm3', iscross: 1 },
    { id: 'm4', MapClosed: CLOSING_DAY },
    // hidden until day 99 of the server
    { id: 'm5', checkShowjzboss: [99] },
  ])
  const locked = { mapIntoRules: ['checkLv'], mapIntoRulesPars: [99] }
  table('MapPublicCfg', [{ id: 'm1' }, { id: 'm2', ...locked }, { id: 'm4' }])
  table('BossgroupCfg', [
    { id: '7', tabType: BossPage.RARE },
    { id: '8', tabType: BossPage.RARE },
    { id: '9', tabType: BossPage.DEMON_REALM },
  ])
  const boss = (id: string, groupId: number, mapId: string, more = {}) => ({
    id,
    groupId,
    mapId,
    bossId: `x${id}`,
    monConfig: 'a,b,c',
    openTime: 5,
    ...more,
  })
  table('TJBossCfg', [
    boss('1', 8, 'm1'),
    boss('2', 8, 'm2'),
    boss('3', 7, 'm4'),
    boss('4', 7, 'm3'),
    boss('5', 7, 'm5'),
    boss('6', 9, 'm1'),
    // `isShow` hides a boss, in spite of its name
    boss('7', 7, 'm1', { isShow: 1 }),
  ])
  table('ChongZhiBossCfg', [
    {
      id: 'm4',
      freshBoosA: 'x0',
      freshCountA: 3,
      freshNameA: 'A',
      freshBossB: 'x3',
      freshCountB: 9,
      freshNameB: 'B',
    },
  ])
})
afterEach(() => {
  day = 1
  vi.restoreAllMocks()
})

/**
 * A reply with the states of bosses and the ms until they respawn. On m4 players have made one kill towards boss A, and
 * four towards boss B.
 */
const reply = (...states: [id: string, state: number, left?: string][]) => ({
  list: states.map(([id, state, left = '-1']) => ({ id, state, left })),
  killList: [{ map: 'm4', first: 1, second: 4 }],
})
const all = reply(
  ['1', ALIVE],
  ['2', FALLEN, '9000'],
  ['3', ALIVE],
  ['4', ALIVE],
  ['5', ALIVE],
  ['6', ALIVE],
  ['7', ALIVE],
  // no row of the table
  ['99', ALIVE],
)

test('bosses are grouped, followed ones first, without hidden ones and those of other pages', () => {
  const groups = groupsOf(all, [8], rare)
  expect(
    groups.map(({ groupId, isTop, map_id }) => [groupId, isTop, map_id.map(boss => boss.jz_id)]),
  ).toEqual([
    [8, 1, ['2', '1']],
    [7, 0, ['3', '5']],
  ])
  expect(groups[1]).toMatchObject({
    curShenZhuangBoss: 4,
    totalShenZhuangBossCount: 9,
    shenZhuangBossName: 'B',
  })
  expect(groupsOf(all, [], { tabType: BossPage.DEMON_REALM }).map(({ groupId }) => groupId)).toEqual([9])
})

test('a group counts only bosses on listed maps, and lists maps first that the player may enter', () => {
  const [followed, group] = groupsOf(all, [8], rare)
  if (!group || !followed) throw new Error('no groups')
  expect(aliveOf(group, rare)).toBe(1)
  expect(mapsOf(group, rare).map(({ mapId }) => mapId)).toEqual(['m4'])
  day = CLOSING_DAY
  expect(aliveOf(group, rare)).toBe(0)
  expect(mapsOf(group, rare)).toEqual([])
  // other pages also list maps that have closed
  expect(aliveOf(group, { tabType: BossPage.PANGU })).toBe(1)
  expect(mapsOf(followed, rare).map(({ mapId, count }) => [mapId, count])).toEqual([
    ['m1', 1],
    ['m2', 0],
  ])
})

test('among maps for higher levels the one with the lowest level comes first', () => {
  DataManager.setTable(
    'MapPublicCfg',
    [5, 10, 50, 90].map((level, i) => {
      const id = `m${i}`
      return [id, { id, mapIntoRules: ['checkLv'], mapIntoRulesPars: [level] }]
    }) as never,
  )
  // the index of hunting grounds falls with their level
  DataManager.setTable('MapCfg', [0, 1, 2, 3].map(i => [`m${i}`, { id: `m${i}`, index: 9 - i }]) as never)
  // the player has level 20: he may enter the first two
  const maps = ['m0', 'm1', 'm2', 'm3'].map(mapId => ({ mapId }))
  expect(maps.sort(byAccess).map(({ mapId }) => mapId)).toEqual(['m1', 'm0', 'm2', 'm3'])
})

// the boss has the figures a, b and c for the levels 1 to 3; at other levels the text isn’t divided
test.each([
  [3, 'c'],
  [0, 'a,b,c'],
  [5, 'a,b,c'],
])('on a map of level %i the boss has the figure %s', (level, figure) => {
  const [group] = groupsOf(reply(['1', ALIVE]), [], { tabType: BossPage.RARE, hasLevels: true }, level)
  expect(group?.monster_id).toBe(figure)
})
