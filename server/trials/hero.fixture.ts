// Players with real clients whose characters fight by themselves, as careful players would.
import { expect, vi } from 'vitest'
import { potionAt } from '../../content/drops'
import { decodeAs } from '../../protocol/codec'
import { REFUSED_WITH_DETAILS } from '../../protocol/frames'
import { ProtoId } from '../../protocol/ids'
import { seeded } from '../base/dice'
import { monstersOn } from '../base/fights/lairs'
import { BAG, freeSlot, makeItem } from '../base/goods/bag'
import { PATIENCE } from '../base/patience'
import type { Role } from '../base/Role'
import { type Client, type Running, startServer } from '../client.fixture'
import type { Game } from '../Game'
import { Bot } from '../world/Bot'
import { distance } from '../world/cells'
import type { Monster } from '../world/Monster'
import { Player } from '../world/Player'
import { drinkPotion } from './learner.fixture'

/** Ms until a dead player can revive at a safe place. */
const REVIVAL_DELAY = 15_000
/** The number of potions that each hero has: more than he needs. */
const POTIONS = 999
/** Ms without a connection after which a player has left the world. */
export const GONE = PATIENCE + 1_000

/** A player's character that attacks its targets and drinks potions by itself. */
export class Hero extends Bot {
  /** The server treats it as a player, since it has a client. */
  override readonly isBot = false
  client!: Client
  /** The ids of the monsters that it attacks. */
  targets: readonly string[] = []
  deaths = 0
  #fellAt = 0

  protected override prey(): Monster | undefined {
    const wanted = monstersOn(this.region).filter(({ row }) => this.targets.includes(row.id))
    return wanted.sort((a, b) => distance(this, a) - distance(this, b))[0]
  }
  get isConnected(): boolean {
    return this.client.socket.readyState === this.client.socket.OPEN
  }
  override turn(now: number): void {
    if (this.isDead || !this.isConnected) return
    super.turn(now)
    drinkPotion(this, now)
  }
  override fall(): void {
    super.fall()
    this.deaths++
    this.#fellAt = this.game.now()
  }
  get canRevive(): boolean {
    return this.isDead && this.game.now() - this.#fellAt >= REVIVAL_DELAY && this.isConnected
  }
}

/** The result code of a request, also if the server sends it in the body. */
export async function resultCode(client: Client, id: Parameters<Client['result']>[0], request: object = {}) {
  const { result, body } = await client.result(id, request as never)
  return result === REFUSED_WITH_DETAILS && body ? decodeAs('ErrorMsg', body).errorNum : result
}

export interface Heroes extends Running {
  game: Game
  party: readonly [Hero, ...Hero[]]
  /** Lets `ms` pass, in steps of `step` ms. */
  pass(ms: number, step?: number): void
  /** Disconnects a hero for `ms`. After a minute he leaves the world. */
  disconnect(hero: Hero, ms?: number, step?: number): Promise<void>
  /** Logs him in again. */
  reconnect(hero: Hero): Promise<void>
  /** Opens his second connection, if he is on the way to a cross-server map. */
  follow(hero: Hero): Promise<void>
}

/** Makes the server create heroes where it would create ordinary players. */
function replacePlayersByHeroes(): void {
  const known = new WeakMap<Role, Hero>()
  vi.spyOn(Player, 'of').mockImplementation((game, role) => {
    const hero = known.get(role) ?? new Hero(game, role)
    known.set(role, hero)
    hero.refreshStrength()
    return hero
  })
}

/** Starts a server with heroes of that level, one for each job in the list, with the usual gear. */
export async function startHeroes(level: number, jobs: readonly number[], bots = 0): Promise<Heroes> {
  replacePlayersByHeroes()
  const random = seeded(7)
  const running = await startServer({ random, bots })
  const { server, clock, connect, play } = running
  const { game } = server
  const party: Hero[] = []
  const pass = (ms: number, step = 100) => {
    for (let left = ms; left > 0; left -= step) {
      clock.time += Math.min(left, step)
      game.turn()
    }
  }
  const follow = async (hero: Hero) => {
    // only players who are called to a cross-server map have a goal
    if (!hero.goal) return
    const cross = await connect()
    await cross.ask(ProtoId.C_632, { token: game.passes.give(hero.id), chrId: hero.id })
    cross.id = hero.id
    hero.client = cross
  }
  for (const job of jobs) {
    const name = `hero${party.length}`
    // creates the character first, because `play` would create a warrior
    const first = await connect()
    await first.ask(ProtoId.C_1, { accountId: name, serverId: game.server.id })
    await first.ask(ProtoId.C_10, { name, job })
    const client = await play(name)
    first.socket.close()
    const hero = game.players.get(client.id)
    if (!(hero instanceof Hero)) throw new Error('not in the world')
    hero.raiseTo(level)
    // no letter of welcome, whose items would count as loot
    hero.role.hasMailbox = true
    hero.role.items?.push(makeItem(hero, potionAt(level), POTIONS, BAG, freeSlot(hero)))
    hero.client = client
    party.push(hero)
  }
  return {
    ...running,
    game,
    party: party as unknown as Heroes['party'],
    pass,
    follow,
    async disconnect(hero, ms = GONE, step = 100) {
      hero.client.socket.terminate()
      // on a cross-server map `client` is only his second connection
      hero.main?.cut()
      const hasNoticed = () => !game.players.has(hero.id) || (hero.lostAt <= game.now() && !hero.link?.isOpen)
      await expect.poll(hasNoticed, { interval: 5 }).toBe(true)
      pass(ms, step)
      expect(game.players.has(hero.id)).toBe(ms < GONE)
    },
    async reconnect(hero) {
      hero.client = await play(hero.role.account)
      await follow(hero)
    },
  }
}
