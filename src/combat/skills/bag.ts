import { ItemManager } from '../../items/things/ItemManager'

/** Number of pieces of an item in the player's bag. */
export const countOf = (id: string | number): number => ItemManager.getAllItemCountById(id)
