import { expect, test } from 'vitest'
import { useGameTables } from '../../../content/tables.fixture'
import { DataManager } from '../../config/DataManager'
import { setPlayer } from '../../core/tables.fixture'
import { FamilyManager } from './FamilyManager'
import { livesFor } from './storeLives'

useGameTables()

test("shows less gear with each choice of the store's filter, but always some", () => {
  // the ids of some items depend on the player's level
  setPlayer({ level: 1 })
  const accepted =
    DataManager.getDatas('EquipCfg')?.filter(({ equipmentdonation }) => equipmentdonation) ?? []
  /** How many pieces each choice shows. */
  const counts = FamilyManager.getFamilyStoreSec().map(
    lives => accepted.filter(({ itemId }) => livesFor(itemId) >= lives).length,
  )
  expect(counts[0]).toBe(accepted.length)
  const falling = [...new Set(counts)].sort((a, b) => b - a)
  expect(counts).toEqual(falling)
  expect(counts.at(-1)).toBeGreaterThan(0)
})
