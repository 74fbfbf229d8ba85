import { flagSpoils, flags, flagWar, goalPrize, goals } from '../../../content/pvp/wars'
import { ProtoId } from '../../../protocol/ids'
import { announceAll } from '../../base/announce'
import { lendTitle } from '../../base/growth/titles'
import { guildNamed, leaderOf, memberOf } from '../../base/people/guilds'
import type { Game } from '../../Game'
import type { Cell } from '../../world/cells'
import type { Player } from '../../world/Player'
import { GuildWar, type Term } from '../GuildWar'

declare module '../../base/Role' {
  interface Role {
    /** The goals whose prizes the character has claimed in the war that began at `since`. */
    flagGoals?: { since: number; got: number[] }
  }
}

/** Seconds from one gain of points to the next. */
const GAIN_PAUSE = 10
/** The index in `flags` to which a guild's first, second, .. bot goes. Most go to the flags that bring most points. */
const GOALS_OF_BOTS = [0, 1, 0, 2, 3, 1, 4, 0]
/** The titles of the winners: for the leader of the guild, and for its members. */
const [LEADER_TITLE, MEMBER_TITLE] = ['dqz001', 'dqz002'] as const
/** Days for which the winners have their titles. */
const TITLE_DAYS = 7

/** The war for five flags (跨服夺旗战): the more of them a guild holds, the more points all its members gain. */
export class FlagWar extends GuildWar {
  readonly since: number
  protected override readonly poles = flags
  #seconds = 0

  constructor(game: Game, term: Term) {
    super(game, flagWar, term)
    this.since = term.since
  }

  protected override goalOf(player: Player): Cell | undefined {
    return this.flags[GOALS_OF_BOTS[this.placeOf(player) % GOALS_OF_BOTS.length] ?? 0]
  }

  protected override duringFight(): void {
    this.advanceFlags()
    if (++this.#seconds % GAIN_PAUSE) return
    for (const entrant of this.entrants.values())
      if (this.isIn(entrant)) entrant.score += this.gainOf(entrant.camp)
    this.reportToAll()
  }
  /** The points that each member of a guild gains at a time: one, and the `factor` of each flag that the guild holds. */
  gainOf(camp: string): number {
    const held = flags.filter(({ id }) =>
      this.flags.some(({ row, owner }) => row.id === id && owner === camp),
    )
    return 1 + held.reduce((sum, { factor }) => sum + factor, 0)
  }

  /** The guilds and the sums of their members' points, the best first, without guilds that were dissolved meanwhile. */
  get ranking(): { id: string; name: string; score: number }[] {
    const scores = new Map<string, number>()
    for (const { camp, score } of this.entrants.values()) scores.set(camp, (scores.get(camp) ?? 0) + score)
    return [...scores]
      .map(([id, score]) => ({ id, name: this.guildName(id), score }))
      .filter(({ name }) => name)
      .sort((a, b) => b.score - a.score)
  }

  // ---- the goals of each player ----

  claimedGoals({ role }: Player): readonly number[] {
    return role.flagGoals?.since === this.since ? role.flagGoals.got : []
  }
  scoreOf({ id }: Player): number {
    return this.entrants.get(id)?.score ?? 0
  }
  nextGoal(player: Player): number {
    return goals.find(goal => !this.claimedGoals(player).includes(goal)) ?? 0
  }
  markClaimed(player: Player, goal: number): void {
    player.role.flagGoals = { since: this.since, got: [...this.claimedGoals(player), goal] }
  }

  protected report(player: Player): void {
    player.send(ProtoId.S_134, this.stateFor(player))
  }
  stateFor(player: Player) {
    return {
      time: Math.max(0, this.endsAt - this.game.now()),
      canUseTime: this.wait,
      gear: this.nextGoal(player),
      jifen: this.scoreOf(player),
      dataMsg: this.ranking.map(({ name, score }) => ({ name, score })),
    }
  }

  protected override settle(): void {
    super.settle()
    const { game, ranking } = this
    const [first] = ranking
    const winners = first && guildNamed(game, first.id)
    if (winners) announceAll(game, 'flag_won', winners.name)
    const lord = winners && leaderOf(winners)?.id
    this.payEach(this.entrants.values(), (player, { id, camp, score }) => {
      const unclaimed = goals.filter(goal => goal <= score && !this.claimedGoals(player).includes(goal))
      for (const goal of unclaimed) this.markClaimed(player, goal)
      // a latecomer gets the prizes of the goals that he has reached, but not that of the war
      if (!unclaimed.length && !this.hasEarned(player)) return
      const hasStayed = this.hasStayed(player)
      // a guild that was dissolved isn't in the ranking: its members are behind all others
      const place = ranking.findIndex(guild => guild.id === camp) + 1 || ranking.length + 1
      this.reward(player, hasStayed && place === 1, {
        title: 'mail_war',
        text: hasStayed ? ['mail_war_place', this.name, place] : ['mail_war_points', this.name],
        things: [...(hasStayed ? flagSpoils(place) : []), ...unclaimed.flatMap(goalPrize)],
      })
      // titles are for players who fought for the winners and are still in that guild
      if (hasStayed && camp === winners?.id && memberOf(winners, id))
        lendTitle(player, id === lord ? LEADER_TITLE : MEMBER_TITLE, TITLE_DAYS)
    })
    this.reportToAll()
  }
}
