import { findRow } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import type { Game } from '../Game'
import type { Cell } from '../world/cells'
import { broadcast } from './broadcast'

/**
 * Shows a text of `TvMsgCfg` to everybody in the world, with `values` for its placeholders. The row says where the text
 * is shown, in which chat channel, and from which level on.
 */
export function announceAll(game: Game, id: string, ...values: (string | number)[]): void {
  if (!findRow('TvMsgCfg', id)) throw new TypeError(`TvMsgCfg has no row "${id}"`)
  broadcast(game.players.values(), ProtoId.S_403, { type: id, list: values.map(String) })
}

/** The third and fourth value of a text with a link to a position ("maplink"). */
export const atPlace = (map: string, { x, y }: Cell): [map: string, position: string] => [map, `${x}~${y}`]
