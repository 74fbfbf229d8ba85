import {
  arenaStarts,
  BOON_SECONDS,
  boons,
  crowns,
  floors,
  idol,
  sixPaths,
  TOP_FLOOR,
} from '../../../content/pvp/wars'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../../src/config/ATT'
import { FAKE_ITEM } from '../../../src/items/things/ItemConst'
import { anyOf } from '../../base/dice'
import { Contest, type Entrant } from '../../base/fights/Contest'
import { textOutcome } from '../../base/fights/outcomes'
import { addCoins } from '../../base/growth/character'
import { findOpponents } from '../../base/people/recruits'
import { medianLevel } from '../../base/people/someone'
import type { Place } from '../../base/Role'
import { addCollectible } from '../../combat/collecting'
import { tellAll } from '../../world/attributes'
import type { Bot } from '../../world/Bot'
import type { Cell } from '../../world/cells'
import type { Player } from '../../world/Player'
import type { Feast } from './Feast'

/** How many fighters there are on a floor, bots included. */
const CROWD = 9
/** The most bots that join in a second. */
const BOTS_PER_SECOND = 3
/** Seconds from one gain of honour to the next. */
const GAIN_PAUSE = 10
/** How many levels bots are below the players, less `LEVELS_PER_FLOOR` for each floor. */
const LEVELS_BELOW = 18
const LEVELS_PER_FLOOR = 2
/** From this floor on a player who dies loses his kills, or moves one floor down if he has none. */
const FIRST_FLOOR_TO_FALL = 5
/** Ms until the gates open. */
const PREPARATION_MS = 30_000
/** The type of the top floor in messages. */
const ON_TOP = 1

const newEntrant = (id: string): Entrant => ({ id, camp: id, kills: 0, deaths: 0, score: 0, lives: -1 })

/**
 * A floor of the tower. Each minute, players with enough kills move up. On the upper floors, players who die without a kill
 * move down.
 */
export class Floor extends Contest {
  readonly name = sixPaths.name
  readonly map = sixPaths.map
  protected override readonly gateMs = PREPARATION_MS
  protected override readonly fightMs: number
  readonly feast: Feast
  readonly number: number
  readonly id: string
  #seconds = 0
  /** Players who go one floor down after reviving. */
  readonly #falling = new Set<string>()

  /** `leftMs` is the time until the end of the feast, including that until the gates open. */
  constructor(feast: Feast, number: number, leftMs: number) {
    super(feast.game)
    this.feast = feast
    this.number = number
    this.id = `feast${number}`
    this.fightMs = leftMs - PREPARATION_MS
    this.useRoster(Object.fromEntries(feast.playersOn(number).map(id => [id, newEntrant(id)])))
  }
  /** The kills that this floor needs, and the honour that it brings. */
  get #plan(): (typeof floors)[number] {
    return floors[this.number - 1] ?? floors[0]
  }

  /** From outside, players can only enter the first floor, or return to their own. */
  protected override campOf(player: Player): string | undefined {
    return this.number === this.feast.entryFloorOf(player) ? player.id : undefined
  }
  protected override get isDecided(): boolean {
    return false
  }
  protected startOf(): Cell {
    const [x, y] = anyOf(this.game, arenaStarts) ?? sixPaths.middle
    return { x, y }
  }

  override openToAll(floor: string): void {
    super.openToAll(floor)
    const { map, region } = this
    const [idolX, idolY] = idol.at
    if (this.number === 1)
      addCollectible(region, { map, template: idol.id, x: idolX, y: idolY, radius: 0, count: 1, back: 2 })
    for (const [i, [x, y]] of arenaStarts.entries()) {
      const { id: template } = boons[i % boons.length] ?? boons[0]
      addCollectible(region, { map, template, x, y, radius: 4, count: 1, back: BOON_SECONDS })
    }
  }
  override arrivalOf(player: Player): Place {
    return { ...super.arrivalOf(player), floor: this.id }
  }
  override welcome(player: Player): void {
    const climber = this.feast.climberOf(player)
    // a player who had left the tower begins again without kills
    if (this.number === 1 && !climber.isThere) this.#place(player)
    climber.isThere = true
    super.welcome(player)
  }
  #place(player: Player): void {
    Object.assign(this.feast.climberOf(player), { floor: this.number, kills: 0 })
  }

  protected override enlist(bot: Bot, camp?: string, madeFor?: number): void {
    this.#place(bot)
    super.enlist(bot, camp, madeFor)
  }
  /** The bots of a floor without players. */
  get idle(): Bot[] {
    if (this.audience.length) return []
    const fighters = [...this.entrants.values()]
      .filter(entrant => this.isIn(entrant))
      .map(entrant => this.playerOf(entrant))
    return fighters.filter((fighter): fighter is Bot => fighter?.isBot === true && !fighter.isDead)
  }

  /** How many fighters there are. */
  get size(): number {
    return [...this.entrants.values()].filter(entrant => this.isIn(entrant)).length
  }
  get isFull(): boolean {
    return this.size >= CROWD
  }

  /** The kills that everybody sees over a player's head, as "kills,kills that lead to the next floor". */
  badgesOf(player: Player): string {
    return this.number === TOP_FLOOR ? '' : `${this.feast.climberOf(player).kills},${this.#plan.kills}`
  }
  #setKills(player: Player, kills: number): void {
    this.feast.climberOf(player).kills = kills
    tellAll(player, { [ATT.attr_sixtower_kill]: this.badgesOf(player) })
  }

  /** Adds a player who comes from another floor. */
  receive(player: Player): void {
    if (player.isBot) this.enlist(player as Bot, player.id)
    else {
      this.entrants.set(player.id, newEntrant(player.id))
      this.admit(player)
      this.#setKills(player, 0)
    }
  }
  /** Removes a player who moves to another floor. */
  part(player: Player): void {
    const entrant = this.entrants.get(player.id)
    if (entrant) entrant.hasLeft = true
    this.release(player)
  }
  protected override release(player: Player): void {
    delete this.feast.climberOf(player).isThere
    super.release(player)
    // a player who leaves before the end loses his title
    if (!this.isOver && this.feast.titleOf(player.id)) this.#setTitle(player, '')
  }

  protected override duringFight(): void {
    // all floors have the same time, so only one of them counts it
    if (this.number === 1) this.feast.advance()
    const people = this.audience.map(([player]) => player)
    const playersLevel = medianLevel(people)
    const missing = Math.min(BOTS_PER_SECOND, CROWD - this.size)
    if (playersLevel !== undefined && missing > 0) {
      const lv = playersLevel - LEVELS_BELOW + this.number * LEVELS_PER_FLOOR
      const bots = findOpponents(this.game, lv, missing)
      for (const bot of bots) this.enlist(bot, bot.id, playersLevel)
      this.feast.lend(this, lv, missing - bots.length, playersLevel)
    }
    for (const id of this.#falling) {
      const player = this.region.entities.get(id) as Player | undefined
      if (player?.isDead) continue
      this.#falling.delete(id)
      if (player) this.feast.move(player, this.number - 1)
    }
    if (++this.#seconds % GAIN_PAUSE) return
    for (const player of people) {
      if (player.isDead) continue
      addCoins(player, 'honour', this.#plan.honour)
      this.feast.climberOf(player).honour += this.#plan.honour
    }
    this.reportToAll()
  }

  /** Moves players with enough kills up. */
  moveUp(): void {
    if (this.number === TOP_FLOOR || this.isOver) return
    for (const { id, hasLeft } of [...this.entrants.values()]) {
      const player = this.region.entities.get(id) as Player | undefined
      if (!player || player.isDead || hasLeft) continue
      if (this.feast.climberOf(player).kills >= this.#plan.kills) this.feast.move(player, this.number + 1)
    }
    this.reportToAll()
  }

  protected override onDeath(victim: Entrant, killer?: Entrant): void {
    const fallen = this.playerOf(victim)
    const winner = killer && this.playerOf(killer)
    if (winner) this.#setKills(winner, this.feast.climberOf(winner).kills + 1)
    if (!fallen) return
    const title = this.feast.titleOf(fallen.id)
    if (title) this.#setTitle(fallen, '')
    // the winner takes over the title of his victim, or gets a free one if there is any
    if (winner && this.number === TOP_FLOOR && !this.feast.titleOf(winner.id))
      this.#setTitle(winner, title ?? crowns.find(crown => !this.feast.holders[crown]) ?? '')
    if (this.number < FIRST_FLOOR_TO_FALL) return
    const climber = this.feast.climberOf(fallen)
    if (climber.kills > 0) this.#setKills(fallen, 0)
    else this.#falling.add(fallen.id)
  }

  /** Gives a player a title; an empty one takes his. */
  #setTitle(player: Player, title: string): void {
    const old = this.feast.titleOf(player.id)
    if (old) delete this.feast.holders[old]
    if (title) this.feast.holders[title] = player.id
    tellAll(player, { [ATT.net_map_title]: title })
  }

  protected report(player: Player): void {
    player.send(ProtoId.S_126, this.stateFor(player))
  }
  stateFor(player: Player) {
    const { feast, game, number } = this
    const { kills, honour } = feast.climberOf(player)
    const isTop = number === TOP_FLOOR
    const nameOf = (id: string | undefined) => {
      const holder = id && this.entrants.get(id)
      return (holder && this.playerOf(holder)?.fullName) || ''
    }
    return {
      time: Math.max(0, this.endsAt - game.now()),
      readyTime: this.wait,
      layer: number,
      count: this.size,
      killCount: isTop ? -1 : kills,
      maxKillCount: isTop ? -1 : this.#plan.kills,
      score: this.#plan.honour,
      sumScore: honour,
      leaveTime: isTop ? 0 : this.wait + feast.moveWait,
      type: isTop ? ON_TOP : 0,
      titleList: isTop
        ? crowns.map(title => {
            const id = feast.holders[title]
            return { name: nameOf(id), id: id ?? '', title }
          })
        : [],
    }
  }

  protected settle(): void {
    this.payEach(this.entrants.values(), (player, { hasLeft }) => {
      if (hasLeft) return
      const { last: finalHonour } = this.#plan
      if (finalHonour)
        this.reward(player, this.number === TOP_FLOOR, {
          title: 'mail_war',
          text: ['mail_war_floor', this.name, this.number],
          things: [[FAKE_ITEM.RONGYU, finalHonour]],
        })
      else {
        const { honour } = this.feast.climberOf(player)
        const firstWithPrize = floors.findIndex(floor => floor.last > 0) + 1
        this.conclude(player, ...textOutcome('e_war_floor', this.number, honour, firstWithPrize))
      }
    })
  }
}
