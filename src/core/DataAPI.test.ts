import { beforeEach, expect, test } from 'vitest'
import type { TableName } from '../config/DataConst'
import { DataManager } from '../config/DataManager'
import type { Row } from '../config/tables'
import { fillNow } from '../engine/needs'
import { itemManager } from '../needs/itemManager'
import { DataAPI } from './DataAPI'
import { GameAPI } from './GameAPI'

const worn: Record<string, number | undefined> = {}
fillNow(itemManager, { lingBaoLv: slot => worn[slot] })

function put<T extends TableName>(table: T, ...rows: object[]): void {
  const keyed = rows.map((row, i) => [String((row as { id?: unknown }).id ?? i), row as Row<T>] as const)
  DataManager.setTable(table, keyed)
}
const player = (record: object): void => {
  GameAPI.selfData = record as typeof GameAPI.selfData
}
beforeEach(() => player({ shenQuanData: [], xianQiData: [], fashionMap: {}, titleList: {} }))

test('without tables every query has its empty answer', () => {
  expect(DataAPI.getLang('1')).toBe('')
  expect(DataAPI.getActivitysByShow()).toEqual([])
  expect(DataAPI.getFamilySkillMaxLv(1)).toBe(0)
  expect(DataAPI.getXingXiuOpenByType(1)).toBe(-1)
  expect(DataAPI.getJitanCfgByAreaId(1)).toBeUndefined()
})

test('texts are filled in order', () => {
  put('LangCfg', { id: '10', value: '第%s赛季 %s' }, { id: '11', value: '' })
  expect(DataAPI.getLangArgs(10, 3, '%s')).toBe('第3赛季 %s')
  expect(DataAPI.getLangArgs(11, 3)).toBe('')
})

test('a collectable thing stands in for a monster', () => {
  put('MonsterCfg', { id: 1, name: 'wolf' })
  put('CollectCfg', { id: 1, name: 'no' }, { id: 2, name: 'herb' })
  expect([1, '2', 3].map(id => DataAPI.getMonsterData(id)?.name)).toEqual(['wolf', 'herb', undefined])
})

test('of two rows for a guild skill level the later one counts', () => {
  put(
    'FamilySkillCfg',
    { id: 20, lv: 0 },
    { id: 3, lv: 0 },
    { id: 3, lv: 2, n: 1 },
    { id: '3', lv: '2', n: 2 },
  )
  expect(DataAPI.getFamilySkillByIdAndLv('3', 2)?.n).toBe(2)
  expect(DataAPI.getFamilySkillMaxLv(3)).toBe(2)
  expect(DataAPI.getFamilyAllSkill().map(row => row.id)).toEqual([3, 20])
})

test('activities are hidden by any mark but 0', () => {
  put(
    'ActiveCfg',
    { id: 'a' },
    { id: 'b', isHide: '0' },
    { id: 'c', isHide: 0 },
    { id: 'd', isHide: 1 },
    { id: 'e', isHide: 'x' },
  )
  expect(DataAPI.getActivitysByShow().map(row => row.id)).toEqual(['a', 'b', 'c'])
})

test('some recharges show to game masters only', () => {
  const row = (id: number, goodsType: number, showType: number, phoneType = 2) => ({
    id,
    goodsType,
    showType,
    phoneType,
  })
  put('RechargeCfg', row(30, 1, 1), row(4, 13, 2), row(5, 1, 3), row(6, 2, 1), row(7, 1, 1, 1))
  const ids = (...more: [boolean?, number?]) => DataAPI.getRechargeDatas([1, 13], ...more).map(({ id }) => id)
  expect([ids(true, 0), ids(true, 3), ids(false)]).toEqual([[30], [4, 30], [4, 5, 30]])
})

test('divine power: the suits follow the lowest slot and the fifth one', () => {
  const levels = [0, 1, 2, 3]
  put(
    'ShenQuanLevelCfg',
    ...levels.flatMap(level => Array.from({ length: 10 }, (_, i) => ({ level, place: 20 + i }))),
  )
  DataManager.setTable('ShenQuanSuitCfg', [
    ['3_1_10', { n: 'ten' }],
    ['3_1_5', { n: 'five' }],
    ['3_2_5', { n: 'five2' }],
  ])
  expect(DataAPI.getShenQuanCfgPos(3, 4)).toBe(24)
  expect(DataAPI.getShenQuanSuitDataByType(3)).toEqual([0, { n: 'ten' }, 0])
  expect(DataAPI.getShenQuanTypeSuit5Level(3)).toEqual([{ n: 'five' }, 0])

  const raise = (...slots: number[]) =>
    player({ shenQuanData: slots.map((level, i) => ({ pos: 20 + i, level })) })
  raise(3, 3, 2, 2, 2)
  expect(DataAPI.getShenQuanSuitDataByType(3)).toEqual([5, { n: 'ten' }, 0])
  expect(DataAPI.getShenQuanTypeSuit5Level(3)).toEqual([{ n: 'five2' }, 2])
  expect(DataAPI.getShenQuanDataByPos(29, true)?.level).toBe(1)
})

test.each([
  [0, '当前进度：击杀怪物<br/>进度：0/100'],
  [100, '当前进度：击杀怪物<br/>进度：100/100'],
  [150, '当前进度：击杀首领<br/>进度：50/200'],
  [301, '当前进度：'],
])('growing equipment after %i kills', (kills, text) => {
  put(
    'EquipGrowCfg',
    { weiDu: 2, part: 1, count: 100, desc: '怪物' },
    { weiDu: 2, part: 1, count: 200, desc: '首领' },
  )
  expect(DataAPI.getEquipGrowStr(2, 1, kills)).toBe(text)
})

test('a spirit-treasure suit needs all its slots and counts at the lowest level', () => {
  const suit = (equipLevel: number) => ({ buwei: ['0', '1'], equipLevel })
  put('EquipBaseSuitCfg', suit(1), suit(2))
  Object.assign(worn, { 0: 2, 1: undefined })
  expect(DataAPI.getLingBaoSuitDataByItemIds({ putSpace: 0 })).toBeUndefined()
  worn[1] = 1
  expect(DataAPI.getLingBaoSuitDataByItemIds({ putSpace: 0 })?.equipLevel).toBe(1)
  expect(DataAPI.getLingBaoSuitDataByItemIds({ putSpace: 5 })).toBeUndefined()
})

test('of several fashion suits the one that the stars have reached', () => {
  const suit = (level: number, cloth = 'c') => ({ weapon: 'w', cloth, title: 't', level })
  put('FashionSuitCfg', suit(0), suit(1), suit(5, 'alone'))
  player({ fashionMap: { c: { fashion_star: 1 }, w: { fashion_star: 3 } }, titleList: { t: { star: 2 } } })
  expect(DataAPI.getFashionSuit('c', 2).map(row => row.level)).toEqual([1])
  expect(DataAPI.getFashionSuit('alone', 2).map(row => row.level)).toEqual([5])
  expect(DataAPI.getFashionSuit('x', 3)).toEqual([])
})

test('quick links up to the level of the player, by kind', () => {
  put(
    'QuickLinkCfg',
    { type: 2, openlv: 1, n: 1 },
    { type: 1, openlv: 9, n: 2 },
    { type: 2, openlv: 50, n: 3 },
    { type: 3, openlv: 51 },
  )
  player({ level: 50 })
  const [types, links] = DataAPI.getQuickDatas()
  expect(types).toEqual([2, 1])
  expect(links.get(2)?.map(row => row.n)).toEqual([1, 3])
})

test('life-changing rows: one, or all by position', () => {
  put('NiTianGaiMingCfg', { pos: 2, lv: 0 }, { pos: 1, lv: 0 }, { pos: 2, lv: 1 })
  expect(DataAPI.getYiJinFaSuiData(2, 1)).toEqual({ pos: 2, lv: 1 })
  expect(DataAPI.getYiJinFaSuiData().map(group => group.map(row => row.lv))).toEqual([[0], [0, 1]])
})
