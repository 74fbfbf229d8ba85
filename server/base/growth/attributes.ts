// The character attributes (`ATT`) that features declare: clients get them at a login, and whenever they change.
import type { ATT } from '../../../src/config/ATT'
import { otherPlayer, ownRecord, statistics } from '../../../src/world/player/attributeFields'
import { feature } from '../../feature'
import { tell, tellAll } from '../../world/attributes'
import type { Player } from '../../world/Player'

type Fields = Readonly<Record<string, ATT>>
const isPublic = new Set<ATT>(Object.values(otherPlayer))

export default feature({
  record: player => valuesFor(ownRecord as Fields, player),
  appearance: player => valuesFor(otherPlayer as Fields, player),
})

/** The attributes of features that belong to the character's statistics, by their field. */
export const statisticsOf = (player: Player): Record<string, number> => valuesFor(statistics, player)

/** The value of an attribute; 0 if no feature declares it. */
export const attributeOf = ({ role, game }: Player, att: ATT): number =>
  game.features.attributes.get(att)?.(role) ?? 0

/** The player's values for a list of fields; those that no feature declares are left out. */
function valuesFor(fields: Fields, { role, game }: Player): Record<string, number> {
  const values: Record<string, number> = {}
  for (const [field, att] of Object.entries(fields)) {
    const value = game.features.attributes.get(att)?.(role)
    if (value !== undefined) values[field] = value
  }
  return values
}

/** Runs a change of a character, and sends all attributes that differ afterwards. */
export function changeAndTell<T>(player: Player, change: () => T): T {
  const { role, game } = player
  const read = () => [...game.features.attributes].map(([att, value]) => [att, value(role)] as const)
  const before = new Map(read())
  const result = change()
  tellChanges(
    player,
    read().filter(([att, value]) => value !== before.get(att)),
  )
  return result
}

/** Sends changed attributes to the player, and the public ones also to everybody who sees him. */
export function tellChanges(player: Player, changes: readonly (readonly [ATT, number])[]): void {
  const forAll = changes.filter(([att]) => isPublic.has(att))
  const forPlayer = changes.filter(([att]) => !isPublic.has(att))
  if (forAll.length) tellAll(player, Object.fromEntries(forAll))
  if (forPlayer.length) tell(player, Object.fromEntries(forPlayer))
}
