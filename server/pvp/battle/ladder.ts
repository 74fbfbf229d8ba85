// The ladder of the arenas: where everybody stands in this season, and what that brings.
import {
  firstStep,
  KEPT,
  SEASON,
  STEP,
  seasonPrizes,
  stepAt,
  TOP,
  tierAt,
  tiers,
} from '../../../content/arenas'
import { count } from '../../activities'
import { botsBetween, levelsOfBots } from '../../bots'
import { feature } from '../../feature'
import type { Game } from '../../Game'
import { someone } from '../../people'
import type { Role } from '../../Role'
import { sendMail } from '../../social/mail'
import { openDay } from '../../world/calendar'
import type { Player } from '../../world/Player'

/** How far somebody has come in a season: on the ladder, from 0, and how far it is to the next step. */
interface Result {
  season: number
  step: number
  score: number
}
export interface Standing extends Result {
  /** How the last season ended, until its prizes are given. */
  before?: Result
  /** The highest in this season; nobody has one before his first fight. */
  best?: number
  /** Tiers whose prizes it has. */
  got?: string[]
  /** Fights today, and whether it has the chest of the day. */
  fights?: number
  chest?: true
}
declare module '../../Role' {
  interface Role {
    arena?: Standing
  }
}
declare module '../../Store' {
  interface Kept {
    /** The season that runs. */
    arenaSeason?: number
  }
}

/** A victory over somebody who gave nothing away brings twice the least. */
const WON = 60
const LOST = 30
const SHOWN = 30

export const seasonOf = (game: Game): number => Math.max(1, Math.ceil(openDay(game) / SEASON))

/** How somebody stands now. A new season begins a little lower. */
export function standingOf({ game, role }: Player): Standing {
  const season = seasonOf(game)
  const { arena } = role
  if (arena?.season === season) return arena
  const step = arena ? Math.max(Math.floor(arena.step * KEPT), firstStep(role.lv)) : firstStep(role.lv)
  const before = arena?.best === undefined ? undefined : arena
  return (role.arena = {
    season,
    step,
    score: 0,
    ...(before && { before: { season: before.season, step: before.step, score: before.score } }),
  })
}

/** After a fight. `part`: how clear it was, from 0 to 1. */
export function record(player: Player, isWon: boolean | undefined, part = 0): void {
  const own = standingOf(player)
  own.fights = (own.fights ?? 0) + 1
  count(player, 'arena')
  if (isWon) count(player, 'arenaWins')
  if (isWon !== undefined) own.score += isWon ? Math.round(WON * (1 + part)) : -LOST
  if (own.score >= STEP && own.step < TOP) {
    own.step++
    own.score -= STEP
  } else if (own.score < 0) {
    // nobody falls out of a tier that he has reached
    const mayFall = own.step > 0 && tierAt(own.step).star > 1
    own.step -= mayFall ? 1 : 0
    own.score = mayFall ? own.score + STEP : 0
  }
  own.best = Math.max(own.best ?? 0, own.step)
}

/** 0 not reached yet, 1 to be had, 2 taken. */
export function prizeState({ best = -1, got = [] }: Standing, rank: number, level: number): 0 | 1 | 2 {
  if (got.includes(`${rank}_${level}`)) return 2
  const first = tiers.findIndex(tier => tier.rank === rank && tier.level === level)
  return first >= 0 && first <= best ? 1 : 0
}

// ---- places ----

interface Place {
  id: string
  step: number
  score: number
}
const isAbove = (a: Place, b: Place): number => b.step - a.step || b.score - a.score

/** The players of a season who have fought. */
const playersIn = (game: Game, season: number): Place[] =>
  Object.values(game.store.kept.roles).flatMap(({ id, arena }: Role) => {
    const own =
      arena?.before?.season === season ? arena.before : arena?.best === undefined ? undefined : arena
    return own?.season === season ? { id, step: own.step, score: own.score } : []
  })

/** From 1; 0 for who hasn't fought yet. */
export function placeOf(game: Game, id: string, season = seasonOf(game)): number {
  const players = playersIn(game, season).sort(isAbove)
  const own = players.find(one => one.id === id)
  if (!own) return 0
  const bots = levelsOfBots(game).filter(lv => stepAt(lv) > own.step).length
  return players.indexOf(own) + bots + 1
}

/** The best of all, whom the server plays among them. */
export function best(game: Game): { player: Player; step: number }[] {
  const levels = levelsOfBots(game).sort((a, b) => b - a)
  const least = levels[SHOWN - 1] ?? 0
  const bots = botsBetween(game, least, Number.POSITIVE_INFINITY)
    .map(({ id, lv }) => ({ id, step: stepAt(lv), score: 0 }))
    .slice(0, SHOWN * 2)
  return [...playersIn(game, seasonOf(game)), ...bots]
    .sort(isAbove)
    .slice(0, SHOWN)
    .flatMap(({ id, step }) => {
      const player = someone(game, id)
      return player ? { player, step } : []
    })
}

/** What a season has for its places, once it is over. */
function closeSeason(game: Game, season: number): void {
  for (const { id } of playersIn(game, season)) {
    const place = placeOf(game, id, season)
    const prize = seasonPrizes.find(({ rank: [, last = Number.POSITIVE_INFINITY] }) => place <= last)
    sendMail(game, id, {
      title: 'mail_season',
      text: ['mail_season_text', season, place],
      things: prize?.reward ?? [],
    })
  }
}

export default feature({
  newDay({ role: { arena } }) {
    delete arena?.fights
    delete arena?.chest
  },
  second(game) {
    const { kept } = game.store
    const season = seasonOf(game)
    const last = kept.arenaSeason ?? season
    kept.arenaSeason = season
    if (last < season) closeSeason(game, last)
  },
})
