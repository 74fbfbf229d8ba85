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
  const isThere = (status: number, level: number) => {
    hear(ProtoId.S_740, { id: 'pet', status, skinId: 's', skinlist: [{ strValue: 's', intValue: level }] })
    return [CritterManager.instance.getCritter('pet') !== null, GameAPI.selfData?.partnerStatus]
  }
  expect([isThere(0, 4), isThere(0, 5), isThere(1, 5)]).toEqual([
    [false, 0],
    [true, 0],
    [false, 1],
  ])
})
