import { ItemManager } from '../../items/things/ItemManager'

/** How many the player has in the bag. */
export const countOf = (id: string | number): number => ItemManager.getAllItemCountById(id)
