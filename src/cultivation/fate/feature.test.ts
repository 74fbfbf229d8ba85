import { expect, test } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { EventType } from '../../core/EventType'
import { hear, useFeatures } from '../../core/features.fixture'
import { GameAPI } from '../../core/GameAPI'
import { toldOf, useWorld } from '../../world/map/world.fixture'
import authority from '../authority/feature'
import fate from './feature'

useWorld()
useFeatures(fate, authority)

test.each([
  ['a try that failed', ProtoId.S_326, { one: 3, lv: 4 }, EventType.NTGM_LV_CHANGE, 0],
  ['a changed fate', ProtoId.S_326, { one: 5, lv: 1 }, EventType.NTGM_LV_CHANGE, 1],
  ['a first level', ProtoId.S_321, { one: 3, lv: 1 }, EventType.SHENQUAN_CHANGE, { type: 'level' }],
  ['a higher one', ProtoId.S_321, { one: 12, lv: 3 }, EventType.SHENQUAN_CHANGE, { type: 'star' }],
])('%s is told as what it is', (_what, id, body, event, told) => {
  Object.assign(GameAPI.me, { shenQuanData: [{ pos: 12, level: 2 }], yiJinFaSuiList: { 3: 4 } })
  hear(id, body)
  expect(toldOf(event)).toEqual([[event, told]])
})
