import { ProtoId } from '../../protocol/ids'
import type { Cell } from './cells'
import type { Drop } from './Drop'
import { Monster } from './Monster'
import type { Region } from './Region'

/** Ms for which only the owner may take an item. */
const RESERVED = 30_000
/** Ms until an item disappears. */
const LIES = 60_000

/** Puts items on the ground around the place from which they come. */
export function lay(region: Region, from: Cell, drops: readonly Drop[]): void {
  // a square of items around the place; only every second column is used, to leave room for the names
  const side = Math.ceil(Math.sqrt(drops.length))
  const half = Math.floor(side / 2)
  for (const [i, drop] of drops.entries()) {
    const column = (i % side) - half
    const row = Math.floor(i / side) - half
    if (from instanceof Monster) drop.from = from.row.name
    region.enter(drop, from.x + column * 2, from.y + row)
    // prizes stay reserved, and `fights/prizes.ts` mails them to their owners
    if (!drop.isPrize) region.after(LIES, () => drop.region?.leave(drop))
    if (drop.owner && !drop.isPrize) region.after(RESERVED, () => open(drop))
  }
  for (const player of region.players) {
    const seen = region.isNear(player, from) ? drops.filter(drop => region.markSeen(player, drop)) : []
    // one message for the items that the player may take, one for those of others
    for (const isHis of [true, false]) {
      const list = seen.filter(drop => drop.isFor(player) === isHis).map(drop => drop.entry(player, from))
      if (list.length) player.send(ProtoId.S_501, { result: isHis ? 1 : 0, list })
    }
  }
}

/** Allows all players to take an item. */
function open(drop: Drop): void {
  drop.isOpen = true
  // The owner isn't told: his client would no longer treat the item as his own, and a player who only picks up his own
  // items would leave it.
  for (const player of drop.watchers) if (!drop.belongsTo(player)) player.send(ProtoId.S_524, { id: drop.id })
}
