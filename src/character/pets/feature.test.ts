import { expect, onTestFinished, test, vi } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { receive, useFeatures } from '../../core/features.fixture'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import UIManager from '../../ui/panels/UIManager'
import { useWorld } from '../../world/map/world.fixture'
import pets from './feature'

useWorld()
useFeatures(pets)

test('offers the window about a pet that has left, but not in the first days of a server while others stay', () => {
  const offerPanel = vi.fn()
  UIManager.instance = { offerPanel } as unknown as UIManager
  const day = vi.spyOn(ServerTimeUtils, 'getOpenServerDay')
  onTestFinished(() => {
    UIManager.instance = null
    vi.restoreAllMocks()
  })
  /** Whether the window opens after the message that `left` pets have left and others are `staying`. */
  const isOffered = (today: number, left: number, staying: number[]) => {
    day.mockReturnValue(today)
    offerPanel.mockClear()
    // the client may already know the pet that follows the player
    GameAPI.me.clothesPetHuanHuaid = staying[0] ?? 0
    const all = staying.map(id => ({ id, until: '9e12' }))
    receive(ProtoId.S_760, { usePetId: staying[0] ?? 0, pets: all, left })
    return offerPanel.mock.calls.length > 0
  }
  expect(isOffered(9, 3, [1])).toBe(true)
  expect(isOffered(2, 3, [1])).toBe(false)
  expect(isOffered(9, 0, [1])).toBe(false)
  expect(isOffered(2, 3, [])).toBe(true)
})
