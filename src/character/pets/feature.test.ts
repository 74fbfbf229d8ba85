import { expect, onTestFinished, test, vi } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { receive, useFeatures } from '../../core/features.fixture'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import UIManager from '../../ui/panels/UIManager'
import { useWorld } from '../../world/map/world.fixture'
import feature from './feature'

useWorld()
useFeatures(feature)

test('offers the window about a pet that has left, but not in the first days of a server while others stay', () => {
  const offerPanel = vi.fn()
  UIManager.instance = { offerPanel } as unknown as UIManager
  const day = vi.spyOn(ServerTimeUtils, 'getOpenServerDay')
  onTestFinished(() => {
    UIManager.instance = null
    vi.restoreAllMocks()
  })
  /**
   * Whether the window opens on a day of the server. `left` is the pet that has followed the player until its time was
   * over, and `staying` are his other pets.
   */
  const isOffered = ({ today, left = 0, staying }: { today: number; left?: number; staying: number[] }) => {
    day.mockReturnValue(today)
    offerPanel.mockClear()
    // the client may already know the pet that follows the player
    GameAPI.me.clothesPetHuanHuaid = staying[0] ?? 0
    // in the year 2255
    const pets = staying.map(id => ({ id, until: '9e12' }))
    receive(ProtoId.S_760, { usePetId: staying[0] ?? 0, pets, left })
    return offerPanel.mock.calls.length > 0
  }
  expect(isOffered({ today: 9, left: 3, staying: [1] })).toBe(true)
  expect(isOffered({ today: 2, left: 3, staying: [1] })).toBe(false)
  expect(isOffered({ today: 9, staying: [1] })).toBe(false)
  expect(isOffered({ today: 2, left: 3, staying: [] })).toBe(true)
})
