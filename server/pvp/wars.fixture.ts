// For tests of wars: players in guilds, and a clock that the test moves.
import { decodeReply } from '../../protocol/codec'
import { ProtoId } from '../../protocol/ids'
import { seeded } from '../base/dice'
import { addMember, foundGuild } from '../base/people/guildlife'
import { type Guild, guildOf } from '../base/people/guilds'
import { endNow, startNow } from '../base/schedule'
import { type Client, startServer } from '../client.fixture'
import type { Game } from '../Game'
import { wound } from '../world/hits'
import { isAbroad } from '../world/maps'
import type { Player } from '../world/Player'

export interface Fighter {
  client: Client
  player: Player
  connect(): Promise<Client>
}

/**
 * Seconds that a test lets pass after the beginning of a war, so that its gates are open: they open after a minute.
 */
export const GATES = 61

/** Starts a server with these players. Each founds a guild; one with a "+" joins the guild of the player before him. */
export async function muster(names: string[], { bots = 0 } = {}) {
  const running = await startServer({ random: seeded(5), ...(bots && { bots }) })
  const { server, clock, join } = running
  const { game } = server
  const people: Fighter[] = []
  let guild: Guild | undefined
  for (const name of names) {
    const { client, player } = await join(name.replace('+', ''), 150)
    people.push({ client, player, connect: running.connect })
    if (name.endsWith('+') && guild) addMember(game, guild, player.id)
    else guild = foundGuild(game, `${name}会`, player.id, { joinLevel: 30, isReviewed: false })
  }
  /** Lets time pass, with a turn of the game every `step` seconds. Bots make one step a turn: 0.2 is their usual speed. */
  const pass = (seconds: number, step = 1) => {
    for (let i = 0; i < seconds / step; i++) {
      clock.time += step * 1_000
      game.turn()
    }
  }
  return {
    ...running,
    game,
    pass,
    people: people as [Fighter, Fighter, Fighter],
    guildOfFighter: ({ player }: Fighter) => guildOf(game, player.id),
  }
}

/** Starts an activity from its beginning, for `ms`, even if the schedule is holding it. */
export function holdNow(game: Game, id: string, ms: number): void {
  endNow(game, id)
  startNow(game, id, ms)
}

/** Enters a map. If that is on the cross-server server, the client connects to it. */
export async function enter(fighter: Fighter, map: string): Promise<void> {
  fighter.client.send(ProtoId.C_457, { map })
  if (isAbroad(map) && !fighter.player.isAbroad) await cross(fighter)
  else await fighter.client.next(ProtoId.S_455)
}
/** Connects to the cross-server server, as a client does when it is sent there. */
export async function cross(fighter: Fighter): Promise<void> {
  const { token } = await fighter.client.next(ProtoId.S_631)
  fighter.client = await fighter.connect()
  await fighter.client.ask(ProtoId.C_632, { token, chrId: fighter.player.id })
}
/** The notices that the player has received since the last call. */
export async function noticesOf({ client }: Pick<Fighter, 'client'>) {
  const all = (await client.quiet()).filter(({ id }) => id === ProtoId.S_9)
  return all.map(({ body = new Uint8Array() }) => decodeReply(ProtoId.S_9, body))
}
/** Lets a player kill another one at once. */
export const kill = (victim: Player, by: Player): void => wound(by, victim, victim.hp)
