// A world with a player whose bag is empty.
import { afterEach } from 'vitest'
import { useWorld } from '../../world/map/world.fixture'
import { ItemManager } from './ItemManager'

export { recordedOf } from '../../world/map/world.fixture'
export * from './bag.fixture'

export function useItems(): void {
  useWorld()
  afterEach(() => ItemManager.destroyInstance())
}
