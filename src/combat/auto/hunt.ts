import { ATT } from '../../config/ATT'
import type { Command } from '../../core/CmdUtils'
import { GameAPI } from '../../core/GameAPI'
import { CritterManager } from '../../world/figures/CritterManager'
import { isBoss } from '../../world/figures/mapRelations'

/** A kind of monster, and where it lives on the map. */
export interface Prey {
  id: string
  x: number
  y: number
  /** It is a place to be held: one fights whoever comes near it, and follows nobody. */
  isPost?: true
  /** It is long in coming back, as every boss: when it has fallen one goes on to others. */
  isRare?: true
}

export const hunt = {
  /** What a task has sent the player to fight. An automatic fight of one's own takes whoever is near. */
  prey: null as Prey | null,
  /** The same for things: until one is gathered, or the player does something else. */
  errand: null as Command | null,
}

/** To whom one comes back who has to leave the fight for a moment: also to a boss that nobody has sent him to. */
export function quarry(): Prey | null {
  if (hunt.prey) return hunt.prey
  const foe = CritterManager.instance.getCritter(GameAPI.selfData?.targetId ?? '')
  const id = foe?.getData().getString(ATT.net_template_id) ?? ''
  return foe && isBoss(id) ? { id, x: foe.logicX, y: foe.logicY } : null
}

/** How far one may follow others before the hunt calls back. */
const STRAY = 10
/** Within how many cells of a post one stays, and within how many others are met. */
const [POST, GUARDED] = [2, 7]

type Place = Readonly<Record<'logicX' | 'logicY', number>>
const farFrom = ({ x, y }: Prey, at: Place): number =>
  Math.max(Math.abs(at.logicX - x), Math.abs(at.logicY - y))

export const hasStrayed = (prey: Prey, at: Place): boolean => farFrom(prey, at) > (prey.isPost ? POST : STRAY)
/** An automatic fight that holds a post ignores what stays away from it. */
export const isIgnored = (at: Place): boolean =>
  hunt.prey?.isPost === true && farFrom(hunt.prey, at) > GUARDED
