import { GameAPI } from '../../core/GameAPI'
import { rows } from '../../core/rowQueries'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { ItemManager } from '../../items/things/ItemManager'

/** How long a pet stays; nothing for one that the player doesn't have, or no more. */
export function timeLeft(id: number | string): number {
  const self = GameAPI.selfData
  const at = self?.clothesPetList.indexOf(Number(id)) ?? -1
  return Math.max(0, at < 0 ? 0 : Number(self?.clothesPetTimeList[at]) - ServerTimeUtils.getSvrTime())
}

/** What calls it lies in the bag. */
export function canCall(needItem: readonly (readonly [string, number])[] | undefined): boolean {
  const [item, count = 1] = needItem?.[0] ?? []
  return item !== undefined && ItemManager.getAllItemCountById(item) >= count
}

export const isAnyDue = (): boolean =>
  rows('FashionPetCfg').some(
    ({ id, needItem }) => canCall(needItem) && !GameAPI.selfData?.clothesPetList.includes(Number(id)),
  )
