import { expect, test } from 'vitest'
import { useGameTables } from '../../../content/tables.fixture'
import { DataManager } from '../../config/DataManager'
import { player } from '../../core/tables.fixture'
import { FamilyManager } from './FamilyManager'
import { livesFor } from './storeLives'

useGameTables()

test('each choice of the store leaves less of the gear that guilds take, and never nothing', () => {
  player({ level: 1 })
  const taken = DataManager.getDatas('EquipCfg')?.filter(({ equipmentdonation }) => equipmentdonation) ?? []
  const left = FamilyManager.getFamilyStoreSec().map(
    lives => taken.filter(({ itemId }) => livesFor(itemId) >= lives).length,
  )
  expect(left[0]).toBe(taken.length)
  expect(left).toEqual([...new Set(left)].sort((a, b) => b - a))
  expect(left.at(-1)).toBeGreaterThan(0)
})
