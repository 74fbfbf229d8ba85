import { expect, test } from 'vitest'
import { put } from '../../core/tables.fixture'
import { getYiJinFaSuiData } from './queries'

test('finds a single row of fate, or all rows grouped by palace', () => {
  put('NiTianGaiMingCfg', { pos: 2, lv: 0 }, { pos: 1, lv: 0 }, { pos: 2, lv: 1 })
  expect(getYiJinFaSuiData(2, 1)).toEqual({ pos: 2, lv: 1 })
  expect(getYiJinFaSuiData().map(group => group.map(row => row.lv))).toEqual([[0], [0, 1]])
})
