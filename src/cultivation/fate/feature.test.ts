import { expect, test } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { EventType } from '../../core/EventType'
import { receive, useFeatures } from '../../core/features.fixture'
import { GameAPI } from '../../core/GameAPI'
import { recordedOf, useWorld } from '../../world/map/world.fixture'
import fate from './feature'

useWorld()
useFeatures(fate)

const [FAILURE, SUCCESS] = [0, 1]

test.each([
  ['the same level as before is a failed attempt', { branch: 3, lv: 4 }, FAILURE],
  ['a higher level is a success', { branch: 3, lv: 5 }, SUCCESS],
  ['the first level is a success', { branch: 5, lv: 1 }, SUCCESS],
])('%s at a palace of fate', (_name, answer, outcome) => {
  GameAPI.me.yiJinFaSuiList = { 3: 4 }
  receive(ProtoId.S_326, answer)
  expect(recordedOf(EventType.NTGM_LV_CHANGE)).toEqual([[EventType.NTGM_LV_CHANGE, outcome]])
})
