// What the windows of this room ask of the rooms above. Each slot bears the name of the class that fills it, each
// call the name of its operation.
import { need } from '../engine/needs'
import { MsgManager } from '../ui/MsgManager'
import type { Point } from './CritterUtils'

export const selfControl = need('combat', {
  /** Where the walk ends that the player takes by itself. */
  autoMovePos: (): Point | null => null,
})

const notYet = (): void => MsgManager.showErrorText('该功能暂未开放')
/** They use an item of the bag, and tell the player why they can't. */
export const aiManager = need('combat', { transferByRandom: notYet, transfer2Home: notYet })

export const socialManager = need('social', {
  /** The player's own team, by the ids of its members. */
  teamList: (): ReadonlyMap<string, unknown> => new Map(),
})

export interface AltarOwner {
  owner: string
  color: string
  isShow: boolean
}
export const lingtuzhengduoTrack = need('pvp', {
  /** The townspeople of the contest's map are there. */
  getBiqiShow: (): boolean => false,
  /** Who holds the altar. */
  getJitanOwner: (_id: string): AltarOwner => ({ owner: '', color: '', isShow: false }),
})
