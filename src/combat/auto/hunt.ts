import type { Command } from '../../core/CmdUtils'

/** A kind of monster, and where it lives on the map. */
export interface Prey {
  id: string
  x: number
  y: number
}

export const hunt = {
  /** What a task has sent the player to fight. An automatic fight of one's own takes whoever is near. */
  prey: null as Prey | null,
  /** The same for things: until one is gathered, or the player does something else. */
  errand: null as Command | null,
}

/** How far one may follow others before the hunt calls back. */
const STRAY = 10

export const hasStrayed = ({ x, y }: Prey, at: { logicX: number; logicY: number }): boolean =>
  Math.max(Math.abs(at.logicX - x), Math.abs(at.logicY - y)) > STRAY
