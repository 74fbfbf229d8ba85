import { row } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import type { Game } from '../Game'
import type { Cell } from '../world/cells'
import { broadcast } from './broadcast'

/**
 * Tells everybody in the world a line of `TvMsgCfg`, with what fills its placeholders in order. The row says where it
 * is shown, in which channel of the chat, and from which level on.
 */
export function announceAll(game: Game, id: string, ...values: (string | number)[]): void {
  if (!row('TvMsgCfg', id)) throw new TypeError(`TvMsgCfg has no row "${id}"`)
  broadcast(game.players.values(), ProtoId.S_403, { type: id, list: values.map(String) })
}

/** A place among the values of a line whose link leads there ("maplink"): two others go before it. */
export const atPlace = (map: string, { x, y }: Cell): [map: string, at: string] => [map, `${x}~${y}`]
