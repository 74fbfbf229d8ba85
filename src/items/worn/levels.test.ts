import { expect, test } from 'vitest'
import { put } from '../../core/tables.fixture'
import { ItemIndex } from '../things/ItemConst'
import { getEquipGrowStr } from './levels'

const weiDu = ItemIndex.shengqi
const part = 5

// the first stage ends after 100 kills of monsters, the second after 200 of bosses
test.each([
  [0, '当前进度：击杀怪物<br/>进度：0/100'],
  [100, '当前进度：击杀怪物<br/>进度：100/100'],
  [150, '当前进度：击杀首领<br/>进度：50/200'],
  // nothing is left to kill after the last stage
  [301, '当前进度：'],
])('the progress of growing equipment after %i kills', (kills, text) => {
  put('EquipGrowCfg', { weiDu, part, count: 100, desc: '怪物' }, { weiDu, part, count: 200, desc: '首领' })
  expect(getEquipGrowStr(weiDu, part, kills)).toBe(text)
})
