// The leagues of the arenas: the step of each player in this season, the prizes for it, and the ranking.
import {
  arenas,
  battleField,
  chestOf,
  duelField,
  type Field,
  firstStep,
  KEPT,
  POINTS_FOR_STAR,
  PRIZED_FIGHTS,
  SEASON_DAYS,
  seasonPrizes,
  stepAt,
  TOP,
  tierAt,
  tierPrize,
  tiers,
  trio,
  trioField,
} from '../../../content/pvp/arenas'
import type { Message } from '../../../protocol/codec'
import { PrizeState } from '../../../src/pvp/battle/kinds'
import { countDeed } from '../../base/activities'
import { shortCache } from '../../base/again'
import { contestsOf } from '../../base/fights/Contest'
import { giveAll } from '../../base/goods/bag'
import { sendMail } from '../../base/goods/mail'
import { listBots, nameOfBot } from '../../base/people/bots'
import { Refusal } from '../../base/Refusal'
import { feature } from '../../feature'
import type { Game } from '../../Game'
import { openDay } from '../../world/calendar'
import type { Player } from '../../world/Player'

/** A character's result in a season. */
interface Result {
  season: number
  /** The step in `tiers` that the character has reached, from 0. */
  step: number
  /** The character's points towards the next step. */
  score: number
  /** The highest step in this season; missing before the first fight. */
  best?: number
  /** The tiers whose prizes the character has claimed, as `rank_level`. */
  got?: string[]
}
interface Standing extends Result {
  /** The result of the last season, until its prizes are given. */
  before?: Result
  /** Fights today. */
  fights?: number
  /** Fights today that the character left before the end. */
  fled?: number
  /** The character has claimed the chest of the day. */
  chest?: true
  /** Additional fights that the character has bought for today. */
  more?: number
}
declare module '../../base/Role' {
  interface Role {
    arena?: Standing
    /** The character's standing in the league of three against three. */
    trio?: Standing
  }
}
declare module '../../disk/Store' {
  interface Kept {
    /** The season that runs. */
    arenaSeason?: number
  }
}

/** Points for a narrow victory; a clear one brings up to twice as many. */
const VICTORY_POINTS = 60
/** Points that a defeat takes. */
const DEFEAT_POINTS = 30
/** Rows of the ranking that players see. */
const SHOWN = 30
/** Ms for which a ranking is cached. */
const CACHE_MS = 10_000

const seasonOf = (game: Game): number => Math.max(1, Math.ceil(openDay(game) / SEASON_DAYS))

/** The text of the mail after a fight; `isWon` is `undefined` after a draw. */
export function outcomeOf(isWon: boolean | undefined): string {
  if (isWon === undefined) return 'mail_arena_drawn'
  return isWon ? 'mail_arena_won' : 'mail_arena_lost'
}

/** The kinds of prizes that players claim: the chest of the day, and the prize of a tier. */
const [CHEST, TIER] = [1, 2]
/** The steps with a prize: the first star of each tier. */
const prizedTiers = tiers.filter(({ star }) => star === 1)

function prizeState({ best = -1, got = [] }: Result, rank: number, level: number): PrizeState {
  if (got.includes(`${rank}_${level}`)) return PrizeState.TAKEN
  const first = tiers.findIndex(tier => tier.rank === rank && tier.level === level)
  return first >= 0 && first <= best ? PrizeState.READY : PrizeState.NOT_REACHED
}

/** The result alone, without the counters of the day. */
const resultOf = ({ season, step, score, best, got }: Result): Result => ({
  season,
  step,
  score,
  ...(best !== undefined && { best }),
  ...(got && { got }),
})

interface Place extends Pick<Result, 'step' | 'score'> {
  id: string
}
/** Sorts the best first. */
const compare = (a: Place, b: Place): number => b.step - a.step || b.score - a.score
/** How many bots are above a player. The step of a bot follows from its level. */
const botsAbove = (game: Game, { step }: Place): number =>
  listBots(game).filter(({ lv }) => stepAt(lv) > step).length

/** A league: the arenas for which players sign up alone have one, and the teams of three another. */
class League {
  /** The field of `Role` with a character's standing. */
  readonly #field: 'arena' | 'trio'
  readonly #name: string
  readonly #maps: readonly string[]
  readonly #ranked = shortCache<readonly Place[]>()

  constructor(field: 'arena' | 'trio', name: string, fields: readonly Field[]) {
    this.#field = field
    this.#name = name
    this.#maps = fields.map(({ map }) => map)
  }

  /** A player's standing. If a new season has begun, he begins it a part of his steps lower. */
  of({ game, role, isBot }: Player): Standing {
    const season = seasonOf(game)
    if (isBot) return { season, step: stepAt(role.lv), score: 0 }
    const standing = role[this.#field]
    if (standing?.season === season) {
      // until the first fight the step rises with the player's level
      if (standing.best === undefined) standing.step = Math.max(standing.step, firstStep(role.lv))
      return standing
    }
    const keptStep = Math.floor((standing?.step ?? 0) * KEPT)
    const step = Math.max(keptStep, firstStep(role.lv))
    const before = standing?.best === undefined ? undefined : resultOf(standing)
    return (role[this.#field] = {
      season,
      step,
      score: 0,
      ...(before && { before }),
    })
  }

  /** How many fights with prizes the player still has today. */
  left(player: Player): number {
    const { fights = 0, more = 0 } = this.of(player)
    return Math.max(0, PRIZED_FIGHTS + more - fights - this.#unsettled(player))
  }
  /**
   * How many fights that the player has left still go on. They are counted as they end, and he may begin another one before.
   */
  #unsettled({ game, id }: Player): number {
    const entries = [...contestsOf(game)].flatMap(({ map, isOver, entrants }) =>
      this.#maps.includes(map) && !isOver ? (entrants.get(id) ?? []) : [],
    )
    return entries.filter(({ hasLeft, isOut }) => hasLeft || isOut).length
  }

  /** Counts a fight that has ended. `part` is how clear a victory was, from 0 to 1. */
  record(player: Player, isWon: boolean | undefined, part = 0, hasFled = false): void {
    const standing = this.of(player)
    standing.fights = (standing.fights ?? 0) + 1
    if (hasFled) standing.fled = (standing.fled ?? 0) + 1
    countDeed(player, 'arena')
    if (isWon) countDeed(player, 'arenaWins')
    if (isWon) standing.score += Math.round(VICTORY_POINTS * (1 + part))
    else if (isWon === false) standing.score -= DEFEAT_POINTS
    if (standing.score >= POINTS_FOR_STAR && standing.step < TOP) {
      standing.step++
      standing.score -= POINTS_FOR_STAR
    } else if (standing.score < 0) {
      // a player can lose stars, but not a tier that he has reached
      const mayFall = standing.step > 0 && tierAt(standing.step).star > 1
      standing.step -= mayFall ? 1 : 0
      standing.score = mayFall ? standing.score + POINTS_FOR_STAR : 0
    }
    standing.best = Math.max(standing.best ?? 0, standing.step)
  }

  // ---- prizes ----

  /** The state of the chest of the day. It takes a fight that the player hasn't left. */
  chest(player: Player): PrizeState {
    const { chest, fights = 0, fled = 0 } = this.of(player)
    if (chest) return PrizeState.TAKEN
    return fights > fled ? PrizeState.READY : PrizeState.NOT_REACHED
  }
  /** The states of the prizes of all tiers. */
  prizes(player: Player) {
    const standing = this.of(player)
    return prizedTiers.map(({ rank, level }) => ({
      rank,
      level,
      status: prizeState(standing, rank, level),
    }))
  }
  claim(player: Player, { kind, rank, level }: Message<'ClaimLeaguePrize'>) {
    const standing = this.of(player)
    if (kind === CHEST) {
      if (this.chest(player) !== PrizeState.READY) throw new Refusal(standing.chest ? 'e_got' : 'e_fail')
      const tier = tierAt(standing.step)
      giveAll(player, chestOf(tier.rank, tier.level))
      standing.chest = true
    } else {
      if (kind !== TIER || prizeState(standing, rank, level) !== PrizeState.READY) throw new Refusal('e_fail')
      giveAll(player, tierPrize(rank, level))
      standing.got = [...(standing.got ?? []), `${rank}_${level}`]
    }
    return { kind, rank, level, status: PrizeState.TAKEN }
  }

  // ---- the ranking ----

  /** The results of the players who have fought in a season: the current one, or the last one until it is closed. */
  #playersIn(game: Game, season: number): (Result & Place)[] {
    return Object.values(game.store.kept.roles).flatMap(role => {
      const standing = role[this.#field]
      const results = [standing?.before, standing?.best === undefined ? undefined : standing]
      const result = results.find(each => each?.season === season)
      return result ? { ...resultOf(result), id: role.id } : []
    })
  }

  /** The players who have fought in this season, the best first. */
  #ranking(game: Game): readonly Place[] {
    const season = seasonOf(game)
    return this.#ranked(game, `${season}`, CACHE_MS, () => this.#playersIn(game, season).sort(compare))
  }

  /** The player's place, from 1; 0 before his first fight. */
  placeOf(player: Player): number {
    const { game, id } = player
    const standing = { ...this.of(player), id }
    if (standing.best === undefined) return 0
    const above = this.#ranking(game).filter(other => other.id !== id && compare(other, standing) < 0)
    return above.length + botsAbove(game, standing) + 1
  }

  /** The first rows of the ranking, bots included. */
  best(game: Game): { id: string; name: string; step: number }[] {
    const { roles } = game.store.kept
    const bots = listBots(game).map(({ id, lv }) => ({ id, step: stepAt(lv), score: 0 }))
    return [...this.#ranking(game), ...bots]
      .sort(compare)
      .slice(0, SHOWN)
      .flatMap(({ id, step }) => {
        const name = roles[id]?.name ?? nameOfBot(game, id)
        return name === undefined ? [] : { id, name, step }
      })
  }

  /** Mails the prizes of a season that is over: those for places, and those of tiers that players haven't claimed. */
  close(game: Game, season: number): void {
    for (const [i, result] of this.#playersIn(game, season).sort(compare).entries()) {
      const { id } = result
      const unclaimed = prizedTiers.filter(
        ({ rank, level }) => prizeState(result, rank, level) === PrizeState.READY,
      )
      if (unclaimed.length)
        sendMail(game, id, {
          title: 'mail_season',
          text: ['mail_season_tiers', season, this.#name],
          things: unclaimed.flatMap(({ rank, level }) => tierPrize(rank, level)),
        })
      const place = i + botsAbove(game, result) + 1
      const prize = seasonPrizes.find(({ rank: [, last = Number.POSITIVE_INFINITY] }) => place <= last)
      sendMail(game, id, {
        title: 'mail_season',
        text: ['mail_season_text', season, place, this.#name],
        things: prize?.reward ?? [],
      })
    }
  }

  /** Resets the counters of the day. */
  startDay({ role }: Player): void {
    const standing = role[this.#field]
    delete standing?.fights
    delete standing?.fled
    delete standing?.chest
    delete standing?.more
  }
}

/** The league of the arenas for which players sign up alone. */
export const single = new League('arena', arenas.name, [duelField, battleField])
/** The league of the teams of three. */
export const trios = new League('trio', trio.name, [trioField])
const leagues = [single, trios]

export default feature({
  conditions: { arenaWins: 'counted' },
  newDay(player) {
    for (const league of leagues) league.startDay(player)
  },
  everySecond(game) {
    const { kept } = game.store
    const season = seasonOf(game)
    const last = kept.arenaSeason ?? season
    kept.arenaSeason = season
    if (last < season) for (const league of leagues) league.close(game, last)
  },
})
