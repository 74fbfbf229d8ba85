import { openCalls } from '../../engine/needs'
import { itemManager } from '../../needs/itemManager'

/** How many the player has in the bag. Nothing while nobody keeps the bag, since "none" would be a guess. */
export function countOf(id: string | number): number | undefined {
  return openCalls(itemManager).includes('getAllItemCountById')
    ? undefined
    : itemManager.getAllItemCountById(id)
}
