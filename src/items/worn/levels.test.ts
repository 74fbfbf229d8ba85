import { expect, test } from 'vitest'
import { put } from '../../core/tables.fixture'
import { getEquipGrowStr } from './levels'

test.each([
  [0, '当前进度：击杀怪物<br/>进度：0/100'],
  [100, '当前进度：击杀怪物<br/>进度：100/100'],
  [150, '当前进度：击杀首领<br/>进度：50/200'],
  [301, '当前进度：'],
])('the progress of growing equipment after %i kills', (kills, text) => {
  put(
    'EquipGrowCfg',
    { weiDu: 2, part: 1, count: 100, desc: '怪物' },
    { weiDu: 2, part: 1, count: 200, desc: '首领' },
  )
  expect(getEquipGrowStr(2, 1, kills)).toBe(text)
})
