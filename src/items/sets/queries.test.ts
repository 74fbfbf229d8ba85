import { beforeEach, expect, test } from 'vitest'
import { DataManager } from '../../config/DataManager'
import { DataAPI } from '../../core/DataAPI'
import { put, setPlayer } from '../../core/tables.fixture'
import { getShenQuanCfgPos, getShenQuanSuitDataByType, getShenQuanTypeSuit5Level } from './queries'

beforeEach(() => setPlayer({ shenQuanData: [] }))

/** The type of the divine authority in this test. Its ten slots are those from 20 on. */
const TYPE = 3
const FIRST_SLOT = 20

test("divine authority: the bonus for ten pieces has the lowest slot's level, that for five the fifth highest", () => {
  const levels = [0, 1, 2, 3]
  const slots = Array.from({ length: 10 }, (_, i) => FIRST_SLOT + i)
  put('ShenQuanLevelCfg', ...levels.flatMap(level => slots.map(place => ({ level, place }))))
  // by type, level and number of pieces
  DataManager.setTable('ShenQuanSuitCfg', [
    [`${TYPE}_1_10`, { fakeSkill: 'ten' }],
    [`${TYPE}_1_5`, { fakeSkill: 'five' }],
    [`${TYPE}_2_5`, { fakeSkill: 'five2' }],
  ])
  expect(getShenQuanCfgPos(TYPE, 4)).toBe(24)
  const forTen = () => {
    const [activated, { fakeSkill } = {}, level] = getShenQuanSuitDataByType(TYPE)
    return { activated, fakeSkill, level }
  }
  const forFive = () => {
    const [{ fakeSkill } = {}, level] = getShenQuanTypeSuit5Level(TYPE)
    return { fakeSkill, level }
  }
  // bonuses that aren't active yet are shown with their first level
  expect(forTen()).toEqual({ activated: 0, fakeSkill: 'ten', level: 0 })
  expect(forFive()).toEqual({ fakeSkill: 'five', level: 0 })

  const fiveLevels = [3, 3, 2, 2, 2]
  setPlayer({ shenQuanData: fiveLevels.map((level, i) => ({ pos: FIRST_SLOT + i, level })) })
  expect(forTen()).toEqual({ activated: 5, fakeSkill: 'ten', level: 0 })
  expect(forFive()).toEqual({ fakeSkill: 'five2', level: 2 })
})

test('the row of a slot without divine authority is that of its first level, if asked for', () => {
  put('ShenQuanLevelCfg', { level: 0, place: FIRST_SLOT }, { level: 1, place: FIRST_SLOT })
  expect(DataAPI.getShenQuanDataByPos(FIRST_SLOT, { atLeast1: true })?.level).toBe(1)
})
