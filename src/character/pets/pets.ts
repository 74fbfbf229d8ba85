import { GameAPI } from '../../core/GameAPI'
import { rows } from '../../core/rowQueries'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { ItemManager } from '../../items/things/ItemManager'
import { PET_STAYS } from '../../items/things/lasting'

type Id = number | string

function endOf(id: Id): number {
  const { clothesPetList: pets, clothesPetTimeList: times } = GameAPI.me
  const at = pets.indexOf(Number(id))
  return at < 0 ? 0 : Number(times[at])
}
/** How long a pet stays; nothing for one that the player doesn't have, or no more. */
export const timeLeft = (id: Id): number => Math.max(0, endOf(id) - ServerTimeUtils.getSvrTime())

/** What calls it lies in the bag, and it doesn't stay for good yet. */
export function isDue(id: Id, needItem: readonly (readonly [string, number])[] | undefined): boolean {
  const [item, count = 1] = needItem?.[0] ?? []
  return item !== undefined && endOf(id) < PET_STAYS && ItemManager.getAllItemCountById(item) >= count
}

export const isAnyDue = (): boolean => rows('FashionPetCfg').some(({ id, needItem }) => isDue(id, needItem))
