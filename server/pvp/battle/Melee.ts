import { type Arena, fiftyField, fiftyStarts, levelAt } from '../../../content/pvp/arenas'
import { ProtoId } from '../../../protocol/ids'
import { anyOf } from '../../base/dice'
import { Contest, type Entrant } from '../../base/fights/Contest'
import { findOpponents } from '../../base/people/recruits'
import type { Game } from '../../Game'
import type { Player } from '../../world/Player'
import { noteFought, type Term } from '../GuildWar'
import { isExpected } from './fields'
import { single } from './league'
import { placesOf, standingsOf } from './standings'
import { tellArena } from './state'

/** The most bots that join in a second. */
const BOTS_PER_SECOND = 5
/** Points for a kill, and additional points for each kill of the victim. */
const KILL_POINTS = 10
const FAME_POINTS = 2
/** Ms after the gates have opened until a fight with only one player left ends: latecomers may still come. */
const LATECOMERS_MS = 100_000

/** A fight of everybody against everybody on the map of the great battle: that battle itself, and its audition. */
export abstract class Melee extends Contest {
  readonly name: string
  readonly map = fiftyField.map
  protected readonly since: number
  readonly #id: string
  protected override readonly gateMs = 15_000
  protected override readonly fightMs: number
  /** How many fighters there are, bots included. */
  protected abstract readonly crowd: number

  constructor(game: Game, { id, name }: Arena, { since, left, roster }: Term) {
    super(game)
    this.useRoster(roster)
    this.#id = id
    this.name = name
    this.since = since
    this.fightMs = left - this.gateMs
  }
  override openToAll(): void {
    super.openToAll()
    // from now on the button of the arena lets players enter
    for (const player of this.game.players.values()) tellArena(player)
  }

  override isOpenTo(player: Player): boolean {
    return super.isOpenTo(player) && isExpected(player)
  }
  protected override campOf({ id }: Player): string {
    return id
  }
  protected override get isDecided(): boolean {
    return this.entrants.size > 0 && this.game.now() > this.opensAt + LATECOMERS_MS && super.isDecided
  }
  protected startOf() {
    const [x, y] = anyOf(this.game, fiftyStarts) ?? fiftyField.enter
    return { x, y }
  }

  protected override duringFight(): void {
    const people = this.audience.map(([player]) => player)
    const missing = this.crowd - [...this.entrants.values()].filter(({ isLost }) => !isLost).length
    const model = anyOf(this.game, people)
    if (missing > 0 && model) {
      const lv = levelAt(single.of(model).step)
      const bots = findOpponents(this.game, lv, Math.min(BOTS_PER_SECOND, missing))
      // they are as strong as a random player there, and equally hard for players of all levels
      for (const bot of bots) this.enlist(bot, this.campOf(bot), model.lv)
      // the standings list the bots, too
      if (bots.length) this.reportToAll()
    }
  }

  protected override onDeath(victim: Entrant, killer?: Entrant): void {
    if (killer) killer.score += KILL_POINTS + victim.kills * FAME_POINTS
  }

  protected report(player: Player, entrant: Entrant): void {
    const order = placesOf(this)
    player.send(ProtoId.S_151, {
      time: this.endDate,
      canUseTime: this.wait,
      rank: order.indexOf(entrant) + 1,
      score: entrant.score,
      redScore: entrant.kills,
      lifeCount: this.livesOf(entrant),
      dataMsg: standingsOf(this, order),
    })
  }

  protected settle(): void {
    noteFought(this.game, this.#id, this.since)
  }
}
