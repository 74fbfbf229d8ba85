// The numbers of a character that its features keep under attributes: told at a login, and whenever they have changed.
import type { ATT } from '../../../src/config/ATT'
import { otherPlayer, ownRecord, statistics } from '../../../src/world/player/attributeFields'
import { feature } from '../../feature'
import { tell, tellAll } from '../../world/attributes'
import type { Player } from '../../world/Player'

type Fields = Readonly<Record<string, ATT>>
const isPublic = new Set<ATT>(Object.values(otherPlayer))

export default feature({
  record: player => under(ownRecord as Fields, player),
  appearance: player => under(otherPlayer as Fields, player),
})

/** What features besides a character's strength say of what it can do. */
export const statisticsOf = (player: Player): Record<string, number> => under(statistics, player)

export const attributeOf = ({ role, game }: Player, att: ATT): number =>
  game.features.attributes.get(att)?.(role) ?? 0

/** What a player's features say under the attributes of these fields. */
function under(fields: Fields, { role, game }: Player): Record<string, number> {
  const found: Record<string, number> = {}
  for (const [field, att] of Object.entries(fields)) {
    const value = game.features.attributes.get(att)?.(role)
    if (value !== undefined) found[field] = value
  }
  return found
}

/** Does something to a player, and tells which of its numbers are different then. */
export function retell<T>(player: Player, change: () => T): T {
  const { role, game } = player
  const read = () => [...game.features.attributes].map(([att, value]) => [att, value(role)] as const)
  const before = new Map(read())
  const done = change()
  tellChanges(
    player,
    read().filter(([att, value]) => value !== before.get(att)),
  )
  return done
}

/** Tells a player what has changed about it, and all who see it what others may know of that. */
export function tellChanges(player: Player, changes: readonly (readonly [ATT, number])[]): void {
  const [known, own] = [true, false].map(all => changes.filter(([att]) => isPublic.has(att) === all))
  if (known?.length) tellAll(player, Object.fromEntries(known))
  if (own?.length) tell(player, Object.fromEntries(own))
}
