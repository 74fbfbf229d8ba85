// Characters by their id, wherever they are.
import type { Game } from '../Game'
import { Player } from './Player'

/** Everybody whom the server plays, on all maps that are open. */
export const botsOf = (game: Game): Player[] =>
  [...game.world.regions].flatMap(region =>
    [...region.entities.values()].filter(one => one instanceof Player && one.isBot),
  ) as Player[]

/** Somebody in the world, played by a person or by the server. */
export const findPlayer = (game: Game, id: string): Player | undefined =>
  game.players.get(id) ?? botsOf(game).find(bot => bot.id === id)

/** The same, or a character whose player is away. */
export function findCharacter(game: Game, id: string): Player | undefined {
  const role = game.store.kept.roles[id]
  return findPlayer(game, id) ?? (role && Player.of(game, role))
}
