import { expect, test } from 'vitest'
import { useGameTables } from '../../../content/tables.fixture'
import { DataManager } from '../../config/DataManager'
import { player } from '../../core/tables.fixture'
import { FamilyManager } from './FamilyManager'
import { livesFor } from './storeLives'

useGameTables()

test("shows less gear with each choice of the store's filter, but always some", () => {
  player({ level: 1 })
  const accepted =
    DataManager.getDatas('EquipCfg')?.filter(({ equipmentdonation }) => equipmentdonation) ?? []
  const left = FamilyManager.getFamilyStoreSec().map(
    lives => accepted.filter(({ itemId }) => livesFor(itemId) >= lives).length,
  )
  expect(left[0]).toBe(accepted.length)
  expect(left).toEqual([...new Set(left)].sort((a, b) => b - a))
  expect(left.at(-1)).toBeGreaterThan(0)
})
