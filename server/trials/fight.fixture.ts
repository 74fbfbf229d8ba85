// A game master on an empty map, where tests control the time.
import { ProtoId } from '../../protocol/ids'
import { JOB } from '../../src/config/enums'
import { type Client, type Running, startServer } from '../client.fixture'
import type { Fighter } from '../world/Fighter'
import type { Monster } from '../world/Monster'
import type { Player } from '../world/Player'

interface Fight extends Running {
  gm: Client
  player: Player
  /** Lets time pass turn by turn. */
  pass(ms: number): void
  say(line: string): void
  monster(id: string, x: number, y: number): Monster
  /** Spawns a monster that does nothing. */
  dummy(id: string, x: number, y: number): Monster
  /** Uses a skill, on the game master himself without a target. `list` are the ids of further targets. */
  use(skill: string, target?: Fighter, list?: string[]): void
}

export async function startFight(job = JOB.ZHANSHI): Promise<Fight> {
  const running = await startServer()
  const { server, clock, connect } = running
  const gm = await connect()
  await gm.ask(ProtoId.C_1, { accountId: 'gm', serverId: 's1' })
  gm.id = (await gm.ask(ProtoId.C_10, { name: 'gm', job })).id
  gm.send(ProtoId.C_2, { id: gm.id })
  await gm.frame(ProtoId.S_2)
  const player = server.game.players.get(gm.id)
  const { region } = player ?? {}
  if (!player || !region) throw new Error('not in the world')
  player.shift({ x: 50, y: 50 })
  await gm.quiet()
  return {
    ...running,
    gm,
    player,
    pass(ms) {
      for (let left = ms; left > 0; left -= 100) {
        clock.time += Math.min(left, 100)
        server.game.turn()
      }
    },
    say: line => gm.send(ProtoId.C_13, { line }),
    monster: (id, x, y) => region.spawn(id, { x, y }),
    dummy: (id, x, y) => Object.assign(region.spawn(id, { x, y }), { turn() {} }),
    use(skill, target, list = []) {
      const aim = target ?? player
      gm.send(ProtoId.C_601, {
        skillId: skill,
        mapId: region.map,
        angle: 2,
        currentX: player.x,
        currentY: player.y,
        list,
        targetX: aim.x,
        targetY: aim.y,
        targetId: target?.id ?? '',
      })
    },
  }
}
