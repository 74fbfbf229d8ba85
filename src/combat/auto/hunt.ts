import type { Command } from '../../core/CmdUtils'

/** A kind of monster, and where it lives on the map. */
export interface Prey {
  id: string
  x: number
  y: number
  /** It is a place to be held: one fights whoever comes near it, and follows nobody. */
  isPost?: true
}

export const hunt = {
  /** What a task has sent the player to fight. An automatic fight of one's own takes whoever is near. */
  prey: null as Prey | null,
  /** The same for things: until one is gathered, or the player does something else. */
  errand: null as Command | null,
}

/** How far one may follow others before the hunt calls back. */
const STRAY = 10
/** So near to a post one stays, and so near to it others are met. */
const [POST, GUARDED] = [2, 7]

type Place = Readonly<Record<'logicX' | 'logicY', number>>
const farFrom = ({ x, y }: Prey, at: Place): number =>
  Math.max(Math.abs(at.logicX - x), Math.abs(at.logicY - y))

export const hasStrayed = (prey: Prey, at: Place): boolean => farFrom(prey, at) > (prey.isPost ? POST : STRAY)
/** Whoever holds a post leaves those alone who stay away from it. */
export const isIgnored = (at: Place): boolean =>
  hunt.prey?.isPost === true && farFrom(hunt.prey, at) > GUARDED
