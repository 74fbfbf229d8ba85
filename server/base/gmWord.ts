import type { Game } from '../Game'
import type { Link } from '../Link'
import { tellAnew } from '../tidings'
import type { Player } from '../world/Player'

/** What a word is about: the server, and one of its connections if somebody chose one. */
export interface Target {
  game: Game
  link?: Link | undefined
}

/** What a word returns is told to its speaker. */
// biome-ignore lint/suspicious/noConfusingVoidType: most have nothing to tell
export type Word = (target: Target, ...parts: string[]) => string | void
/** A word for players in the world. */
// biome-ignore lint/suspicious/noConfusingVoidType: as above
type PlayerWord = (player: Player, ...parts: string[]) => string | void

/** The default export of a file in `server/gm/`: its words, and what to write after them. */
export type Words = Record<string, { hint: string; run: Word }>

/** The parts as a Chinese keyboard may write them. */
export const apart = (parts: readonly string[]): string[] =>
  parts.flatMap(part => part.split(/[，；]/)).filter(Boolean)

export const inWorld =
  (run: PlayerWord): Word =>
  ({ link }, ...parts) => {
    if (!link?.player) return '先选一个在游戏中的玩家'
    // whatever it does to a character
    tellAnew(link.player)
    return run(link.player, ...parts)
  }
