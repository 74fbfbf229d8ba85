// Calls that the room `pvp` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

interface AltarOwner {
  owner: string
  color: string
  isShow: boolean
}

/** The contest of guilds for land. */
export const lingtuzhengduoTrack = need('pvp', {
  /** Whether the townspeople of the contest are on its map. */
  getBiqiShow: (): boolean => false,
  /** The guild that holds an altar. */
  getJitanOwner: (_id: string): AltarOwner => ({ owner: '', color: '', isShow: false }),
})
