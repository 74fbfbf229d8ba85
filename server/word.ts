import type { Link } from './Link'
import type { Player } from './world/Player'

/** Does something for a connection. What it returns is told to whoever said the word. */
// biome-ignore lint/suspicious/noConfusingVoidType: most have nothing to tell
export type Word = (link: Link, ...parts: string[]) => string | void
/** A word for players in the world. */
// biome-ignore lint/suspicious/noConfusingVoidType: as above
export type PlayerWord = (player: Player, ...parts: string[]) => string | void

/** The default export of a file in `server/gm/`: its words, and what to write after them. */
export type Words = Record<string, { hint: string; run: Word }>

export const inWorld =
  (run: PlayerWord): Word =>
  (link, ...parts) =>
    link.player ? run(link.player, ...parts) : '还没有进入游戏'
