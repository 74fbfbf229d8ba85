import { beforeEach, expect, test } from 'vitest'
import { DataManager } from '../../config/DataManager'
import { DataAPI } from '../../core/DataAPI'
import { player, put } from '../../core/tables.fixture'
import { getShenQuanCfgPos, getShenQuanSuitDataByType, getShenQuanTypeSuit5Level } from './queries'

beforeEach(() => player({ shenQuanData: [] }))

test("divine power: the bonus for ten pieces has the lowest slot's level, that for five the fifth highest", () => {
  const levels = [0, 1, 2, 3]
  put(
    'ShenQuanLevelCfg',
    ...levels.flatMap(level => Array.from({ length: 10 }, (_, i) => ({ level, place: 20 + i }))),
  )
  DataManager.setTable('ShenQuanSuitCfg', [
    ['3_1_10', { fakeSkill: 'ten' }],
    ['3_1_5', { fakeSkill: 'five' }],
    ['3_2_5', { fakeSkill: 'five2' }],
  ])
  expect(getShenQuanCfgPos(3, 4)).toBe(24)
  const [raised, tenPieces, tenLevel] = getShenQuanSuitDataByType(3)
  expect({ raised, tenPieces, tenLevel }).toEqual({ raised: 0, tenPieces: { fakeSkill: 'ten' }, tenLevel: 0 })
  expect(getShenQuanTypeSuit5Level(3)).toEqual([{ fakeSkill: 'five' }, 0])

  const raise = (...slots: number[]) =>
    player({ shenQuanData: slots.map((level, i) => ({ pos: 20 + i, level })) })
  raise(3, 3, 2, 2, 2)
  expect(getShenQuanSuitDataByType(3)).toEqual([5, { fakeSkill: 'ten' }, 0])
  expect(getShenQuanTypeSuit5Level(3)).toEqual([{ fakeSkill: 'five2' }, 2])
  expect(DataAPI.getShenQuanDataByPos(29, { atLeast1: true })?.level).toBe(1)
})
