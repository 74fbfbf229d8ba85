// A world with a player whose bag is empty.
import { afterEach } from 'vitest'
import { useWorld } from '../../world/map/world.fixture'
import { ItemManager } from './ItemManager'

export { recordedOf } from '../../world/map/world.fixture'
export * from './bag.fixture'

/** Gives each test the design tables, and a player of level 100, a warrior, who has no items. */
export function useItems(): void {
  useWorld()
  afterEach(() => ItemManager.destroyInstance())
}
