import { expect, onTestFinished, test, vi } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { hear, useFeatures } from '../../core/features.fixture'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import UIManager from '../../ui/panels/UIManager'
import { useWorld } from '../../world/map/world.fixture'
import pets from './feature'

useWorld()
useFeatures(pets)

test('who went along and has left is told of, but on a new server a question does so', () => {
  const offerPanel = vi.fn()
  UIManager.instance = { offerPanel } as unknown as UIManager
  const day = vi.spyOn(ServerTimeUtils, 'getOpenServerDay')
  onTestFinished(() => {
    UIManager.instance = null
    vi.restoreAllMocks()
  })
  const isTold = (today: number, last: number, left: number[]) => {
    day.mockReturnValue(today)
    offerPanel.mockClear()
    if (GameAPI.selfData) GameAPI.selfData.clothesPetHuanHuaid = last
    const all = left.map(intValue => ({ intValue, strValue: '9e12' }))
    hear(ProtoId.S_760, { usePetId: left[0] ?? 0, pets: all })
    return offerPanel.mock.calls.length > 0
  }
  expect([isTold(9, 3, [1]), isTold(2, 3, [1]), isTold(9, 1, [1]), isTold(2, 3, [])]).toEqual([
    true,
    false,
    false,
    true,
  ])
})
