import { expect, test } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { receive, useFeatures } from '../../core/features.fixture'
import { GameAPI } from '../../core/GameAPI'
import { CritterManager } from '../../world/figures/CritterManager'
import { useWorld } from '../../world/map/world.fixture'
import partner from './feature'

useWorld()
useFeatures(partner)

test('shows a partner on the map from level 5 of its skin on, until it merges with its owner', () => {
  /** Receives a partner, which has merged with its owner if its status is 1. */
  const receivePartner = (status: number, level: number, chrId = GameAPI.selfId) => {
    const skinlist = [{ id: 's', lv: level }]
    receive(ProtoId.S_740, { id: `${chrId}h`, chrId, status, skinId: 's', skinlist })
    return {
      isOnMap: CritterManager.instance.getCritter(`${chrId}h`) !== null,
      myStatus: GameAPI.me.partnerStatus,
    }
  }
  expect(receivePartner(0, 4)).toEqual({ isOnMap: false, myStatus: 0 })
  expect(receivePartner(0, 5)).toEqual({ isOnMap: true, myStatus: 0 })
  expect(receivePartner(1, 5)).toEqual({ isOnMap: false, myStatus: 1 })
  // another player's partner doesn't change the status of one's own
  expect(receivePartner(0, 5, 'ann')).toEqual({ isOnMap: true, myStatus: 1 })
  expect(receivePartner(1, 5, 'ann')).toEqual({ isOnMap: false, myStatus: 1 })
})
