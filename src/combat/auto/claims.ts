// Monsters that belong to other players, because they attacked them first. A setting makes automatic fights avoid them.
import type { Message } from '../../../protocol/codec'
import { ATT } from '../../config/ATT'
import { UserConst } from '../../config/UserConst'
import { GameAPI } from '../../core/GameAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { socialManager } from '../../needs/socialManager'
import type { CritterData } from '../../world/figures/CritterData'
import { CritterManager } from '../../world/figures/CritterManager'
import { SelfControl } from './SelfControl'

type Claim = Pick<Message<'PickPlayerChangeResp'>, 'name' | 'type'>
/** The owner of each monster by his full name, which is empty if the monster has no owner any more. */
const claims = new WeakMap<CritterData, Claim>()

/** The `type` of a claim that the owner shares with his team. */
export const TEAM_CLAIM = 1
/** Whether a claim belongs to the player or his team. */
export const isOurs = ({ name, type }: Claim): boolean =>
  name === GameAPI.me.origanlName ||
  (type === TEAM_CLAIM && [...socialManager.teamList().values()].some(member => member.name === name))

/** The server reports to whom a monster belongs. */
export function setOwner({ id, name, type }: Message<'PickPlayerChangeResp'>): void {
  const data = CritterManager.instance.getCritter(id)?.getData()
  if (!data) return
  claims.set(data, { name, type })
  updateMark(data)
  const { isAutoFighting, targetId } = GameAPI.me
  if (isAutoFighting && targetId === id && data.getBoolen(ATT.net_bemonster))
    SelfControl.getInstance().clearTarget()
}

/** Updates all monsters after the player has changed the setting. */
export function updateAllMarks(): void {
  for (const data of CritterManager.instance.mCritterDataMap.values()) if (claims.has(data)) updateMark(data)
}

/** Marks a monster of others by `net_bemonster` if the player has set that it is spared. */
function updateMark(data: CritterData): void {
  const claim = claims.get(data)
  const isRobbery = claim !== undefined && claim.name !== '' && !isOurs(claim)
  const isSpared = UserConfigManager.getConfigVal(UserConst.attack_other_monster, 0) === 1
  data.setValue(ATT.net_bemonster, isRobbery && isSpared)
}
