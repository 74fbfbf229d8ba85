// A player in the world, with nothing in its bag.
import { afterEach } from 'vitest'
import { useWorld } from '../../world/map/world.fixture'
import { ItemManager } from './ItemManager'

export { toldOf } from '../../world/map/world.fixture'
export * from './bag.fixture'

export function useItems(): void {
  useWorld()
  afterEach(() => ItemManager.destroyInstance())
}
