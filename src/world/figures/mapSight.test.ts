import { beforeEach, expect, test, vi } from 'vitest'
import type { Body, Message } from '../../../protocol/codec'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { ATTACK_MODE, PK_RELATION } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { faults } from '../../engine/faults'
import { buffManager } from '../../needs/buffManager'
import { selfControl } from '../../needs/selfControl'
import { MapControl } from '../map/MapControl'
import { MapManager } from '../map/MapManager'
import { changeSetting, recorded, recordedOf, useWorld } from '../map/world.fixture'
import type { CollectRow, MonsterRow } from '../tables'
import { ALTAR, FLAG, RARE_BOSS, SUMMONED } from './CritterConst'
import { CritterManager } from './CritterManager'
import { SIMPLE_MONSTER } from './mapLooks'
import { message } from './messages.fixture'

useWorld()

const figureOf = (id: string) => CritterManager.instance.getCritter(id)
const valuesOf = (id: string, ...atts: ATT[]) => atts.map(att => figureOf(id)?.getAttValue(att))
const showMonsters = (...chrList: Body<Message<'EyeMonster'>>[]) =>
  MapManager.getInstance().addMonster(message('InitEyeMonster', { chrList }))
const showPlayers = (...chrList: Body<Message<'EyePlayer'>>[]) =>
  MapManager.getInstance().addUsers(message('InitEyePlayer', { chrList }))

const {
  net_name: name,
  net_hide: hide,
  net_cloth: cloth,
  net_not_selected: locked,
  net_pk_relation: relation,
} = ATT

beforeEach(() => {
  const monster = (id: number, columns: Partial<MonsterRow>) =>
    [
      String(id),
      { id: String(id), name: '怪', resId: 500, lv: 9, mainType: 1, subType: 0, quality: 0, ...columns },
    ] as const
  DataManager.setTable('MonsterCfg', [
    monster(1, {}),
    monster(2, { mainType: SUMMONED }),
    monster(3, { subType: ALTAR }),
    // a monster that belongs to a player, and one that is only scenery
    monster(4, { subType: 1012 }),
    monster(5, { subType: 1013 }),
    monster(6, { quality: RARE_BOSS }),
    monster(7, { leftTimeStr: '重生' }),
    monster(8, { profession: 0 }),
  ] as never)
  const collectable = (
    id: number,
    mainType: number,
    chantTime: [string, string],
    columns: Partial<CollectRow> = {},
  ) =>
    [
      String(id),
      { id: String(id), name: '物', resId: 600, mainType, subType: 0, chantTime, ...columns },
    ] as const
  DataManager.setTable('CollectCfg', [
    // things of the type 10002 are collected by running into them, unless it takes time
    collectable(11, 10002, ['0', '0']),
    collectable(12, 10002, ['0', '1']),
    collectable(13, 1, ['3000', '0'], { subType: FLAG, resId2: 601 }),
  ])
  DataManager.setTable('JitanCfg', [['3', { id: '3', areaid: 1, friend_res: 701, enemy_res: 702 }]])
  GameAPI.setPlayerValue(ATT.net_guild_id, 'ours')
})

// `pars` lists the players who can see a monster, and `moveSpeed` is a percentage
test('monsters for other players and unknown monsters are left out', () => {
  showMonsters(
    { id: 'a', templateId: '1', pars: 'x,1me' },
    { id: 'b', templateId: '404' },
    { id: 'c', templateId: '1', pars: 'x,me', moveSpeed: 250, death: 1 },
  )
  expect([...CritterManager.instance.critterMap.keys()]).toEqual(['me', 'c'])
  expect(valuesOf('c', ATT.net_speed, ATT.net_dead, ATT.net_level, ATT.net_job)).toEqual([2.5, true, 9, -1])
  expect(recordedOf(EventType.ADD_ENEMY)).toHaveLength(1)
})

test('a faulty entry doesn’t keep the others from being shown', () => {
  const failures = vi.spyOn(faults, 'report').mockReturnValue()
  // without its columns the row causes an error
  DataManager.setTable('CollectCfg', [['9', {} as CollectRow]])
  showMonsters({ id: 'a', templateId: '9' }, { id: 'b', templateId: '1' })
  expect(failures).toHaveBeenCalledTimes(1)
  expect(figureOf('b')?.id).toBe('b')
})

test('a figure that is shown again is moved, but keeps its life', () => {
  showMonsters({ id: 'a', templateId: '1', currentX: 5, currentY: 5, curHp: 9 })
  showMonsters({ id: 'a', templateId: '1', currentX: 8, currentY: 5, curHp: 1, canRelive: 1 })
  expect(figureOf('a')?.logicX).toBe(8)
  expect(valuesOf('a', ATT.net_hp, ATT.net_can_relive)).toEqual([9, true])
})

// `templateId` is the row of one of the tables above
test.each<[figure: string, entry: Body<Message<'EyeMonster'>>, attributes: Partial<Record<ATT, unknown>>]>([
  [
    'the player’s own creature',
    { templateId: '2', targetId: 'me', targetName: 's1.我' },
    { [name]: '怪(我)', [hide]: false, [locked]: true },
  ],
  [
    'another player’s creature, which a setting hides',
    { templateId: '2', targetId: 'x', targetName: 's1.他' },
    { [name]: '怪(他)', [hide]: true, [locked]: true },
  ],
  ['an altar of the player’s guild', { templateId: '3', targetId: 'ours' }, { [cloth]: 701, [hide]: false }],
  ['an altar of another guild', { templateId: '3', targetId: 'theirs' }, { [cloth]: 702 }],
  ['a monster that belongs to a player', { templateId: '4', targetName: 's1.他' }, { [name]: '怪(他)' }],
  ['scenery', { templateId: '5' }, { [locked]: true, [relation]: PK_RELATION.ENEMY }],
  ['a rare boss, which a setting hides', { templateId: '6' }, { [hide]: true }],
  [
    'a monster that leaves after a while',
    { templateId: '7', lefttime: 9 },
    { [name]: '重生', [ATT.net_disapear_time]: 9 },
  ],
  ['a monster that the message names', { templateId: '7', monsterName: '名' }, { [name]: '名' }],
  [
    'a monster that looks like a person',
    { templateId: '8', lv: 20 },
    { [cloth]: 500, [ATT.net_job]: 0, [ATT.net_level]: 20 },
  ],
  ['any other monster, which a setting simplifies', { templateId: '1' }, { [cloth]: SIMPLE_MONSTER }],
  [
    'something that is collected by touch',
    { templateId: '11' },
    { [locked]: true, [relation]: PK_RELATION.COLLECT },
  ],
  [
    'something that takes time to collect from the second time on',
    { templateId: '12' },
    { [locked]: undefined, [ATT.net_collecttime]: 0 },
  ],
  [
    'a flag that a guild holds',
    { templateId: '13', targetId: 'g' },
    { [cloth]: 601, [relation]: PK_RELATION.FRIEND, [locked]: true },
  ],
  ['a free flag', { templateId: '13' }, { [cloth]: 600 }],
])('the attributes of %s', (_, entry, attributes) => {
  for (const key of ['blockSummoner', 'blockRareBoss', 'monsterSimple'] as const) changeSetting(key, 1)
  MapControl.instance.touchCollect = false
  showMonsters({ id: 'a', ...entry })
  const atts = Object.keys(attributes).map(Number)
  expect(valuesOf('a', ...atts)).toEqual(Object.values(attributes))
  expect(MapControl.instance.touchCollect).toBe(entry.templateId === '11')
})

test('players appear with their looks, and hidden where a setting says so', () => {
  // the buff that makes a player invisible
  vi.spyOn(buffManager, 'hasBuff').mockImplementation(id => id === 'hidden')
  GameAPI.me.attackMode = ATTACK_MODE.ALL
  changeSetting('blockPKFriend', 1)
  // a beginner counts as a friend
  showPlayers(
    { id: 'young', lv: 9, sixTowerTitle: '塔主' },
    { id: 'hidden', lv: 99 },
    { id: 'enemy', lv: 99 },
  )
  expect(valuesOf('young', hide, relation, ATT.net_map_title, cloth)).toEqual([
    true,
    PK_RELATION.FRIEND,
    '塔主',
    // a body without clothes
    2500,
  ])
  expect(valuesOf('enemy', hide, relation, ATT.map_show_title)).toEqual([false, PK_RELATION.ENEMY, 1])
  expect(recordedOf(EventType.ADD_ENEMY)).toEqual([[EventType.ADD_ENEMY, figureOf('enemy')?.getData()]])
})

test('a figure that is removed is no longer a target, even if it wasn’t on the map', () => {
  const clear = vi.spyOn(selfControl, 'clearTarget')
  showMonsters({ id: 'a', templateId: '1' })
  GameAPI.me.targetId = 'b'
  recorded.length = 0
  MapManager.getInstance().removeCritters({ list: ['a', 'b'] })
  expect(recorded).toEqual([
    [EventType.REMOVE_CRITTER, 'a'],
    [EventType.REMOVE_ENEMY, 'a'],
    [EventType.REMOVE_ENEMY, 'b'],
  ])
  expect(figureOf('a')).toBeNull()
  expect(clear).toHaveBeenCalledTimes(1)
})

test('a crowd is created over several frames: requested figures at once, removed ones never', () => {
  showMonsters(...Array.from({ length: 40 }, (_, i) => ({ id: `w${i}`, templateId: '1' })))
  const { critterArr } = CritterManager.instance
  const countCreated = () => critterArr.filter(({ id }) => id.startsWith('w')).length
  // twelve in each frame
  expect(countCreated()).toBe(12)
  expect(figureOf('w39')?.id).toBe('w39')
  MapManager.getInstance().removeCritter('w38')
  expect(countCreated()).toBe(13)
  for (let i = 0; i < 3; i++) CritterManager.instance.onFrame(0.016)
  expect(countCreated()).toBe(39)
  expect(critterArr.some(({ id }) => id === 'w38')).toBe(false)

  showMonsters(...Array.from({ length: 20 }, (_, i) => ({ id: `n${i}`, templateId: '1' })))
  CritterManager.instance.removeAllCritter()
  CritterManager.instance.onFrame(0.016)
  expect(critterArr.filter(({ id }) => id !== GameAPI.selfId)).toEqual([])
})
