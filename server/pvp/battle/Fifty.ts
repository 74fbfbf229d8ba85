import { auditionPrize, CROWD, fifty, fiftyPrizes, REVIVALS } from '../../../content/pvp/arenas'
import { ProtoId } from '../../../protocol/ids'
import { countDeed } from '../../base/activities'
import { anyOf } from '../../base/dice'
import { sendMail } from '../../base/goods/mail'
import type { Game } from '../../Game'
import { wound } from '../../world/hits'
import { Player } from '../../world/Player'
import { mayHarm } from '../../world/relations'
import type { Term } from '../GuildWar'
import { Melee } from './Melee'
import { placesOf, resultCode } from './standings'
import { tellArena } from './state'

declare module '../../disk/Store' {
  interface Kept {
    /** The last great battle: when it began, the id of the winner, and the places of the players by their ids. */
    fifty?: { since: number; best?: string; places?: Record<string, number> }
  }
}

/** The last ms of the battle, in which lightning strikes players who hide. In a short battle it is only a third. */
const STORM_MS = 600_000
/** Seconds from one lightning to the next. */
const LIGHTNING_PAUSE = 8
/** The part of a player's life that a lightning takes. */
const LIGHTNING_DAMAGE = 0.25
/** A player with an opponent within this many cells isn't hiding. */
const NEAR = { x: 9, y: 9 }

/**
 * The great battle (巅峰之战): fifty players, each for himself. A player without lives is sent home, but gets his prize at the
 * end.
 */
export class Fifty extends Melee {
  protected override readonly lives = REVIVALS
  protected override readonly leaveMs = 6_000
  protected override readonly crowd = CROWD
  #seconds = 0

  constructor(game: Game, term: Term) {
    super(game, fifty, term)
  }

  get #isStorm(): boolean {
    return this.game.now() >= this.endsAt - Math.min(STORM_MS, this.fightMs / 3)
  }
  /** Warns players who enter during the storm, too. */
  override welcome(player: Player): void {
    super.welcome(player)
    if (this.#isStorm) player.send(ProtoId.S_154)
  }
  protected override duringFight(): void {
    super.duringFight()
    if (!this.#isStorm) return
    if (!this.#seconds) for (const [player] of this.audience) player.send(ProtoId.S_154)
    if (++this.#seconds % LIGHTNING_PAUSE === 0) this.#strike()
  }
  /** Strikes one of the players who hide. */
  #strike(): void {
    const isHiding = (player: Player) =>
      !player.isDead &&
      !this.region.near(player, NEAR).some(other => other instanceof Player && mayHarm(player, other))
    const fighters = [...this.region.entities.values()].filter(entity => entity instanceof Player)
    const victim = anyOf(this.game, fighters.filter(isHiding))
    if (!victim) return
    victim.tell(ProtoId.S_153, { id: victim.id })
    wound(victim, victim, Math.round(victim.force.maxHp * LIGHTNING_DAMAGE))
  }

  protected override settle(): void {
    super.settle()
    const order = placesOf(this)
    const { kept } = this.game.store
    /** Filled in below, as the players get their prizes. */
    const places: Record<string, number> = {}
    // after a battle without players the winner of the last one keeps his honours
    kept.fifty = order[0]
      ? { since: this.since, best: order[0].id, places }
      : { ...kept.fifty, since: this.since }
    this.payEach(order, (player, { hasLeft }, place) => {
      if (hasLeft) return
      countDeed(player, 'arena')
      const prize = fiftyPrizes.find(({ rank: [, last] }) => place <= last)
      // players behind the places with a prize get as much as after a failed audition
      const things = prize?.rewards ?? auditionPrize
      places[player.id] = place
      const text = ['mail_arena_place', this.name, place] as const
      sendMail(this.game, player.id, { title: 'mail_arena', text, things })
      if (player.region === this.region)
        this.conclude(player, ProtoId.S_152, { result: resultCode(place === 1) })
      tellArena(player)
    })
  }
}
