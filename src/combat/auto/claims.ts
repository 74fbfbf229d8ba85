// Monsters claimed by others. With the setting on they are left alone, unless chosen by hand.
import type { Message } from '../../../protocol/codec'
import { ATT } from '../../config/ATT'
import { UserConst } from '../../config/UserConst'
import { GameAPI } from '../../core/GameAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import type { CritterData } from '../../world/figures/CritterData'
import { CritterManager } from '../../world/figures/CritterManager'
import { SelfControl } from './SelfControl'

/** By full name; an empty one for who belongs to nobody any more. */
const owners = new WeakMap<CritterData, string>()

export function setOwner({ id, name }: Message<'PickPlayerChangeResp'>): void {
  const bag = CritterManager.instance.getCritter(id)?.getData()
  if (!bag) return
  owners.set(bag, name)
  mark(bag)
  const { selfData } = GameAPI
  if (selfData?.isAutoFighting && selfData.targetId === id && bag.getBoolen(ATT.net_bemonster))
    SelfControl.getInstance().clearTarget()
}

/** The player has changed its mind. */
export function markAll(): void {
  for (const bag of CritterManager.instance.mCritterDataMap.values()) if (owners.has(bag)) mark(bag)
}

function mark(bag: CritterData): void {
  const owner = owners.get(bag)
  const isRobbery = owner !== '' && owner !== GameAPI.selfData?.origanlName
  const isSpared = UserConfigManager.getConfigVal(UserConst.attack_other_monster, 0) === 1
  bag.setValue(ATT.net_bemonster, isRobbery && isSpared)
}
