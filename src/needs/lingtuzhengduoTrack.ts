// Calls that the room `pvp` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

interface AltarOwner {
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
