// The player's pets (跟宠) and how long they stay.
import { GameAPI } from '../../core/GameAPI'
import { rows } from '../../core/rowQueries'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { ItemManager } from '../../items/things/ItemManager'
import { PET_STAYS } from '../../items/things/lasting'

type Id = number | string

/** When a pet leaves, in ms since 1970; 0 if the player doesn't have it. */
function endOf(id: Id): number {
  const { clothesPetList: pets, clothesPetTimeList: times } = GameAPI.me
  const index = pets.indexOf(Number(id))
  return index < 0 ? 0 : Number(times[index])
}
/** How many ms a pet still stays; 0 if the player doesn't have it or it has left. */
export const timeLeft = (id: Id): number => Math.max(0, endOf(id) - ServerTimeUtils.getSvrTime())

/** Whether the player can call the pet: he has its item, and the pet doesn't stay for good yet. */
export function isDue(id: Id, needItem: readonly (readonly [string, number])[] | undefined): boolean {
  const [item, count = 1] = needItem?.[0] ?? []
  return item !== undefined && endOf(id) < PET_STAYS && ItemManager.getAllItemCountById(item) >= count
}

export const isAnyDue = (): boolean => rows('FashionPetCfg').some(({ id, needItem }) => isDue(id, needItem))
