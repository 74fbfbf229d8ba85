import { auditionPrize, CROWD, fifty, fiftyPrizes, LIVES } from '../../../content/pvp/arenas'
import { ProtoId } from '../../../protocol/ids'
import { count } from '../../base/activities'
import { anyOf } from '../../base/dice'
import { sendMail } from '../../base/goods/mail'
import type { Game } from '../../Game'
import { wound } from '../../world/hits'
import { Player } from '../../world/Player'
import { mayHarm } from '../../world/relations'
import type { Term } from '../GuildWar'
import { Melee } from './Melee'
import { placesOf } from './standings'
import { tellArena } from './state'

declare module '../../disk/Store' {
  interface Kept {
    /** The last battle of fifty: when it began, who was the best, and the places of the players. */
    fifty?: { since: number; best?: string; places?: Record<string, number> }
  }
}

/** Ms before the end when the sky begins to strike those who hide, but at most 1/PART of the battle. */
const STORM = 600_000
const PART = 3
/** Seconds from one stroke to the next, and what it takes of one's life. */
const PAUSE = 8
const HARM = 0.25
/** Cells within which a foe counts as seen: nobody hides then. */
const NEAR = { x: 9, y: 9 }

/** Fifty players, each for himself. Out of lives one goes home, but gets his prize at the end. */
export class Fifty extends Melee {
  protected override readonly lives = LIVES
  protected override readonly farewell = 6_000
  protected override readonly crowd = CROWD
  #seconds = 0

  constructor(game: Game, term: Term) {
    super(game, fifty, term)
  }

  get #isStorm(): boolean {
    return this.game.now() >= this.endsAt - Math.min(STORM, this.lasts / PART)
  }
  /** Players who enter during the storm are told of it, too. */
  override welcome(player: Player): void {
    super.welcome(player)
    if (this.#isStorm) player.send(ProtoId.S_154)
  }
  protected override second(): void {
    super.second()
    if (!this.#isStorm) return
    if (!this.#seconds) for (const [player] of this.audience) player.send(ProtoId.S_154)
    if (++this.#seconds % PAUSE === 0) this.#strike()
  }
  /** One of those who keep out of the fight. */
  #strike(): void {
    const isHiding = (one: Player) =>
      !one.isDead &&
      !this.region.near(one, NEAR).some(other => other instanceof Player && mayHarm(one, other))
    const there = [...this.region.entities.values()].filter((one): one is Player => one instanceof Player)
    const victim = anyOf(this.game, there.filter(isHiding))
    if (!victim) return
    victim.tell(ProtoId.S_153, { id: victim.id })
    wound(victim, victim, Math.round(victim.force.maxHp * HARM))
  }

  protected override settle(): void {
    super.settle()
    const order = placesOf(this)
    const { kept } = this.game.store
    const places: Record<string, number> = {}
    // one to which nobody came leaves the last one its honours
    kept.fifty = order[0]
      ? { since: this.since, best: order[0].id, places }
      : { ...kept.fifty, since: this.since }
    this.payEach(order, (player, own, place) => {
      if (own.hasLeft) return
      count(player, 'arena')
      const prize = fiftyPrizes.find(({ rank: [, last] }) => place <= last)
      const things = prize?.rewards ?? auditionPrize
      places[own.id] = place
      const text = ['mail_arena_place', this.name, place] as const
      sendMail(this.game, player.id, { title: 'mail_arena', text, things })
      if (player.region === this.region) this.conclude(player, ProtoId.S_152, { result: place === 1 ? 1 : 2 })
      tellArena(player)
    })
  }
}
