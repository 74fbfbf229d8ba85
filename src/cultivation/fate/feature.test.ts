import { expect, test } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { EventType } from '../../core/EventType'
import { receive, useFeatures } from '../../core/features.fixture'
import { GameAPI } from '../../core/GameAPI'
import { recordedOf, useWorld } from '../../world/map/world.fixture'
import authority from '../authority/feature'
import fate from './feature'

useWorld()
useFeatures(fate, authority)

test.each([
  ['a failed attempt at a palace of fate', ProtoId.S_326, { branch: 3, lv: 4 }, EventType.NTGM_LV_CHANGE, 0],
  ['a raised palace of fate', ProtoId.S_326, { branch: 5, lv: 1 }, EventType.NTGM_LV_CHANGE, 1],
  [
    'the first level of a regalia',
    ProtoId.S_321,
    { branch: 3, lv: 1 },
    EventType.SHENQUAN_CHANGE,
    { type: 'level' },
  ],
  [
    'a higher level of a regalia',
    ProtoId.S_321,
    { branch: 12, lv: 3 },
    EventType.SHENQUAN_CHANGE,
    { type: 'star' },
  ],
])('%s is reported with its own event', (_name, id, body, event, data) => {
  Object.assign(GameAPI.me, { shenQuanData: [{ pos: 12, level: 2 }], yiJinFaSuiList: { 3: 4 } })
  receive(id, body)
  expect(recordedOf(event)).toEqual([[event, data]])
})
