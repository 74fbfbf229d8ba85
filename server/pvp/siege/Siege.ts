import { isInside, lordSpoils, posts, siege, spoils } from '../../../content/pvp/wars'
import { ProtoId } from '../../../protocol/ids'
import { countDeed } from '../../base/activities'
import { announceAll } from '../../base/announce'
import type { Entrant } from '../../base/fights/Contest'
import { botOf } from '../../base/people/bots'
import { type Guild, guildNamed, leaderOf, memberOf } from '../../base/people/guilds'
import { notify } from '../../base/people/someone'
import type { Game } from '../../Game'
import type { Cell } from '../../world/cells'
import type { Player } from '../../world/Player'
import { GuildWar, type Term } from '../GuildWar'
import { rivalsOf } from '../rivals'
import { appoint, conquer, OFFICES, ownerOf, sendOwner } from './cities'
import { sharePool } from './donations'

/** Ms before the end when the gates close again. In a short siege it is a sixth of the time. */
const CLOSED_MS = 180_000
/** Ms before that when players are warned. */
const WARNING_MS = 30_000

/** The stages of a siege, as clients number them. */
export enum Stage {
  waits = 0,
  runs = 1,
  closed = 2,
}

/**
 * The siege of the city (沙城决战). The first guild in the throne hall holds it until another one is there alone. Before the
 * end the gates close: players who die then revive outside, and those in the hall decide the siege.
 */
export class Siege extends GuildWar {
  #isClosed = false
  #isWarned = false

  constructor(game: Game, term: Term, war = siege) {
    super(game, war, term)
  }

  /** The id of the guild that holds the throne hall; empty for none. */
  get holder(): string {
    return this.holders.hall ?? ''
  }

  /** When the gates close again, in the time of `game.now()`. */
  get closesAt(): number {
    return this.opensAt + this.fightMs - Math.min(CLOSED_MS, this.fightMs / 6)
  }
  /** The ids of the guilds with a living player in the hall, without guilds that were dissolved meanwhile. */
  get #guildsInHall(): Set<string> {
    const isInHall = ({ id, camp }: Entrant) => {
      const player = this.region.entities.get(id) as Player | undefined
      return player && !player.isDead && isInside(player) && guildNamed(this.game, camp)
    }
    return new Set([...this.entrants.values()].filter(isInHall).map(({ camp }) => camp))
  }
  protected override get isDecided(): boolean {
    return this.#isClosed && this.#guildsInHall.size < 2
  }

  /** Where a bot goes: each has its post in the hall. */
  protected override goalOf(player: Player): Cell | undefined {
    const [x, y] = posts[this.placeOf(player) % posts.length] ?? siege.middle
    return { x, y }
  }

  /**
   * Every other bot runs to the hall without fighting, so that some always get in. The others count as at work from the
   * start, so they fight on their way.
   */
  protected override isAtWork(player: Player): boolean {
    return isInside(player) || this.placeOf(player) % 2 === 1
  }

  protected override duringFight(): void {
    const now = this.game.now()
    const inHall = this.#guildsInHall
    const [first] = inHall
    // a hall without a holder goes to a guild there at once, even if there are several
    const changesHolder = !guildNamed(this.game, this.holder) || (inHall.size === 1 && first !== this.holder)
    if (changesHolder && first) {
      this.holders.hall = first
      announceAll(this.game, 'siege_taken', this.guildName(first))
      this.reportToAll()
    }
    if (!this.#isWarned && now >= this.closesAt - WARNING_MS) {
      this.#isWarned = true
      for (const [player] of this.audience) notify(player, 'e_war_closing')
    }
    if (this.#isClosed || now < this.closesAt) return
    this.#isClosed = true
    this.region.setGatesClosed(true)
    this.reportToAll()
  }

  protected report(player: Player): void {
    player.send(ProtoId.S_107, this.stateFor(player))
  }
  stateFor(player: Player) {
    const { game, wait } = this
    const currentStage = this.#isClosed ? Stage.closed : Stage.runs
    return {
      time: Math.floor(this.endDate / 1_000),
      canUseTime: wait,
      joinTime: this.stayOf(player),
      type: wait ? Stage.waits : currentStage,
      familyName: this.guildName(this.holder),
      map2CloseTime: Math.floor(game.dateOf(this.closesAt) / 1_000),
    }
  }

  protected override settle(): void {
    super.settle()
    const { game } = this
    // if nobody got in, the city keeps its owner; if it has none, a guild of bots gets it
    const guild = guildNamed(game, this.holder) ?? ownerOf(game, this.war) ?? rivalsOf(game)[0]
    if (guild) {
      conquer(game, this.war, guild)
      this.#fillOffices(guild.id)
      this.won(guild)
    }
    this.payEach(this.entrants.values(), (player, { id, camp }) => {
      if (!this.hasEarned(player)) return
      const isWon = camp === guild?.id
      const isLord = isWon && leaderOf(guild)?.id === id
      // a city without an owner stays free if nobody got in, and there are no guilds of bots either
      const lostText = guild ? 'mail_war_lost' : 'mail_war_open'
      if (isWon) countDeed(player, 'cityWins')
      this.reward(player, isWon, {
        title: 'mail_war',
        text: [isWon ? 'mail_war_won' : lostText, this.name, guild?.name ?? ''],
        things: [...spoils(player.lv, { isWon }), ...(isLord ? lordSpoils : [])],
      })
    })
  }

  /** Announces the winner, and shares the donations among its members. */
  protected won(guild: Guild): void {
    sendOwner(this.game, siege)
    announceAll(this.game, 'siege_won', guild.name)
    sharePool(this, guild)
  }

  /** If the lord is a bot, gives the offices to the members with the most kills. The cross-server palace has only a lord. */
  #fillOffices(id: string): void {
    const { game } = this
    const guild = guildNamed(game, id)
    const lord = guild && leaderOf(guild)?.id
    if (this.war !== siege || !lord || !botOf(game, lord)) return
    const isCandidate = (entrant: Entrant) =>
      entrant.camp === id && entrant.id !== lord && memberOf(guild, entrant.id)
    const members = [...this.entrants.values()].filter(isCandidate)
    const best = members.sort((a, b) => b.kills - a.kills || a.deaths - b.deaths).slice(0, OFFICES - 1)
    for (const [i, officer] of best.entries()) appoint(game, this.war, i + 1, officer.id)
  }
}
