import type { BuffRecord } from '../../combat/buffs/BuffManager'
import { GameAPI } from '../../core/GameAPI'

/** The player's states with an icon, whether only he or everybody sees it. The oldest come first. */
export function shownBuffs(): BuffRecord[] {
  const all = [...(GameAPI.self?.buffData?.values() ?? [])] as BuffRecord[]
  return all.filter(({ model }) => model?.needShow === 1 || model?.showToOther === 1)
}
