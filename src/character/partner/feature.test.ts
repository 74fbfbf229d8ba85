import { expect, test } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { hear, useFeatures } from '../../core/features.fixture'
import { GameAPI } from '../../core/GameAPI'
import { CritterManager } from '../../world/figures/CritterManager'
import { useWorld } from '../../world/map/world.fixture'
import partner from './feature'

useWorld()
useFeatures(partner)

test('the partner is on the map from level 5 of its skin on, until it merges with the player', () => {
  const isThere = (status: number, level: number, chrId = GameAPI.selfId) => {
    const skinlist = [{ id: 's', lv: level }]
    hear(ProtoId.S_740, { id: `${chrId}h`, chrId, status, skinId: 's', skinlist })
    return [CritterManager.instance.getCritter(`${chrId}h`) !== null, GameAPI.me.partnerStatus]
  }
  expect([isThere(0, 4), isThere(0, 5), isThere(1, 5)]).toEqual([
    [false, 0],
    [true, 0],
    [false, 1],
  ])
  // another player's changes nothing about one's own
  expect([isThere(0, 5, 'ann'), isThere(1, 5, 'ann')]).toEqual([
    [true, 1],
    [false, 1],
  ])
})
