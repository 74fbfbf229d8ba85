// Wars as tests hold them: members of guilds, and a clock that goes by seconds.
import { decodeReply } from '../../protocol/codec'
import { ProtoId } from '../../protocol/ids'
import { seeded } from '../base/dice'
import { admit, found } from '../base/people/guildlife'
import { type Guild, guildOf } from '../base/people/guilds'
import { type Client, startServer } from '../client.fixture'
import { wound } from '../world/hits'
import { isAbroad } from '../world/maps'
import type { Player } from '../world/Player'

export interface Fighter {
  client: Client
  player: Player
  connect(): Promise<Client>
}

/** Each name with a guild of its own, unless it stands behind another: "ann", "ben+" is in ann's. */
export async function muster(names: string[], bots = 0) {
  const running = await startServer({ random: seeded(5), ...(bots && { bots }) })
  const { server, clock, join } = running
  const { game } = server
  const people: Fighter[] = []
  let guild: Guild | undefined
  for (const name of names) {
    const one = await join(name.replace('+', ''), 150)
    people.push({ ...one, connect: running.connect })
    if (name.endsWith('+') && guild) admit(game, guild, one.player.id)
    else guild = found(game, `${name}会`, one.player.id, { joinLevel: 30, isReviewed: false })
  }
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
    guildOf: ({ player }: Fighter) => guildOf(game, player.id),
  }
}

/** Through the hall, over to the other server where the war is held there. */
export async function enter(one: Fighter, map: string): Promise<void> {
  one.client.send(457, { map })
  if (isAbroad(map) && !one.player.isAbroad) await cross(one)
  else await one.client.next(455)
}
/** As a client does when it is invited to the other server. */
export async function cross(one: Fighter): Promise<void> {
  const { token } = await one.client.next(631)
  one.client = await one.connect()
  await one.client.ask(632, { token, chrId: one.player.id })
}
/** The notices that a player has had since he was asked last. */
export async function noticesOf({ client }: Pick<Fighter, 'client'>) {
  const all = (await client.quiet()).filter(({ id }) => id === ProtoId.S_9)
  return all.map(({ body = new Uint8Array() }) => decodeReply(ProtoId.S_9, body))
}
export const kill = (victim: Player, by: Player): void => wound(by, victim, victim.hp)
