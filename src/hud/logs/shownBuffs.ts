import type { BuffRecord } from '../../combat/buffs/BuffManager'
import { GameAPI } from '../../core/GameAPI'

/** The player's states that he is shown, the oldest first. */
export function shownBuffs(): BuffRecord[] {
  const all = [...(GameAPI.self?.buffData?.values() ?? [])] as BuffRecord[]
  return all.filter(({ model }) => model?.needShow === 1 || model?.showToOther === 1)
}
