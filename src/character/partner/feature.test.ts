import { expect, test } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { receive, useFeatures } from '../../core/features.fixture'
import { GameAPI } from '../../core/GameAPI'
import { CritterManager } from '../../world/figures/CritterManager'
import { useWorld } from '../../world/map/world.fixture'
import partner from './feature'

useWorld()
useFeatures(partner)

/** The status of a partner at its owner's side, and of one that has fused with him. */
const SEPARATE = 0
const FUSED = 1

/** Receives the state of a partner, and returns whether it is on the map then. */
function isOnMap({ status = SEPARATE, skinLevel = 5, owner = GameAPI.selfId }): boolean {
  const id = `partner of ${owner}`
  receive(ProtoId.S_740, {
    id,
    chrId: owner,
    status,
    skinId: 'fox',
    skinlist: [{ id: 'fox', lv: skinLevel }],
  })
  return CritterManager.instance.getCritter(id) !== null
}

test('shows a partner on the map from level 5 of its skin on, until it fuses with its owner', () => {
  expect(isOnMap({ skinLevel: 4 })).toBe(false)
  expect(isOnMap({ skinLevel: 5 })).toBe(true)
  expect(isOnMap({ status: FUSED })).toBe(false)
})

test('keeps the status of the player’s own partner when that of another player changes', () => {
  isOnMap({ status: FUSED })
  expect(GameAPI.me.partnerStatus).toBe(FUSED)
  expect(isOnMap({ owner: 'ann' })).toBe(true)
  expect(GameAPI.me.partnerStatus).toBe(FUSED)
  isOnMap({ status: SEPARATE })
  expect(isOnMap({ status: FUSED, owner: 'ann' })).toBe(false)
  expect(GameAPI.me.partnerStatus).toBe(SEPARATE)
})
