import { expect, test } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { EventType } from '../../core/EventType'
import { receive, useFeatures } from '../../core/features.fixture'
import { GameAPI } from '../../core/GameAPI'
import { recordedOf, useWorld } from '../../world/map/world.fixture'
import authority from './feature'

useWorld()
useFeatures(authority)

test.each([
  ['the first level of a regalia', { branch: 3, lv: 1 }, 'level'],
  ['a higher level of a regalia', { branch: 12, lv: 3 }, 'star'],
])('%s is announced as "%s"', (_name, answer, type) => {
  GameAPI.me.shenQuanData = [{ pos: 12, level: 2 }]
  receive(ProtoId.S_321, answer)
  expect(recordedOf(EventType.SHENQUAN_CHANGE)).toEqual([[EventType.SHENQUAN_CHANGE, { type }]])
})
