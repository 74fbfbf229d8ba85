import { coins, exp } from '../../../content/progression'
import {
  BUNDLE,
  bonfire,
  flames,
  GLOW,
  GROWTH,
  hearth,
  MOST,
  TORCH,
  thanks,
  tinder,
  WARMTH,
} from '../../../content/pvp/bonfire'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../../src/config/ATT'
import { FAKE_ITEM } from '../../../src/items/things/ItemConst'
import { count } from '../../base/activities'
import { broadcast } from '../../base/broadcast'
import { Contest, type Entrant } from '../../base/fights/Contest'
import { inWords } from '../../base/fights/outcomes'
import { sendMail } from '../../base/goods/mail'
import { pay, teach } from '../../base/growth/character'
import { champions } from '../../base/people/recruits'
import { Refusal } from '../../base/Refusal'
import { grow } from '../../combat/collecting'
import type { Game } from '../../Game'
import { tell } from '../../world/attributes'
import { type Cell, distance } from '../../world/cells'
import type { Player } from '../../world/Player'
import { noteFought, type Term } from '../GuildWar'

declare module '../../base/fights/Contest' {
  interface Entrant {
    /** What he has found for the fire and not thrown into it yet. */
    torches?: number
  }
}

/** How many sit around it where a player plays, and how many bots come at a time. */
const CROWD = 9
const WAVE = 3
/** How likely one of them throws something in a second, and how likely that is a whole bundle. */
const GENEROUS = 0.05
const LAVISH = 0.06
/** Seconds from one gain in the warmth to the next. */
const PAUSE = 15
const [x, y] = hearth.at

/** An evening without blades: all feed one fire, and the most generous gets most. */
export class Evening extends Contest {
  readonly name = bonfire.name
  readonly map = bonfire.map
  protected override readonly prepares = 0
  protected override readonly lasts: number
  readonly #since: number
  #seconds = 0

  constructor(game: Game, { since, left, roster }: Term) {
    super(game)
    this.goOn(roster)
    this.#since = since
    this.lasts = left
  }

  /** All are friends here. */
  protected override campOf(): string {
    return this.map
  }
  protected override get isDecided(): boolean {
    return false
  }
  protected startOf(): Cell {
    const [x, y] = bonfire.enter
    return { x, y }
  }
  override hold(): void {
    super.hold()
    const { id: template, back, reach: radius } = tinder
    for (let i = 0; i < tinder.count; i++)
      grow(this.region, { map: this.map, template, x, y, radius, count: 1, back })
  }
  protected override opened(): void {
    this.region.isPeaceful = true
  }
  /** Each has his seat in the round. */
  protected override goalOf({ id }: Player): Cell {
    const turn = ([...this.entrants.keys()].indexOf(id) * Math.PI * 2) / CROWD
    return { x: Math.round(x + Math.cos(turn) * 6), y: Math.round(y + Math.sin(turn) * 4) }
  }

  /** The torches that it has had. */
  get heat(): number {
    return [...this.entrants.values()].reduce((sum, { score }) => sum + score, 0)
  }
  get stage(): number {
    const { heat } = this
    return flames.findLastIndex(flame => flame.heat <= heat) + 1
  }
  torchesOf({ id }: Player): number {
    return this.entrants.get(id)?.torches ?? 0
  }
  #carry(player: Player, torches: number): void {
    const own = this.entrants.get(player.id)
    if (own) own.torches = torches
    tell(player, { [ATT.campFireCount]: torches })
  }
  needRoom(player: Player): void {
    if (this.torchesOf(player) >= MOST) throw new Refusal('e_fire_full')
  }
  find(player: Player): void {
    this.#carry(player, this.torchesOf(player) + 1)
  }

  /** A player throws torches into the fire. Tells what they bring. */
  feed(player: Player, torches: number): number {
    if (this.isOver) throw new Refusal('e_contest_closed')
    if (torches !== 1 && torches !== BUNDLE) throw new Refusal('e_param')
    if (distance(player, { x, y }) > WARMTH) throw new Refusal('e_fire_far')
    if (this.torchesOf(player) < torches) throw new Refusal('e_fire_none')
    this.#carry(player, this.torchesOf(player) - torches)
    return this.#burn(player, torches)
  }
  #burn(player: Player, torches: number): number {
    const before = this.stage
    const own = this.entrants.get(player.id)
    if (own) own.score += torches
    const found = coins(TORCH * torches, player.lv)
    if (!player.isBot) {
      count(player, 'torches', torches)
      pay(player, 'bindMoney', found)
      teach(player, exp(TORCH * torches, player.lv))
    }
    broadcast(player.watchers, ProtoId.S_182, {
      id: player.id,
      itemId: FAKE_ITEM.MONEY_BIND,
      count: found,
      torches,
    })
    if (this.stage > before) this.#celebrate()
    return found
  }
  /** It has grown: everybody has something of that. */
  #celebrate(): void {
    for (const [guest] of this.audience) {
      pay(guest, 'bindMoney', coins(GROWTH * this.stage, guest.lv))
      teach(guest, exp(GROWTH * this.stage, guest.lv))
    }
    this.tell()
  }

  protected override second(): void {
    const people = this.audience.map(([player]) => player)
    const [somebody] = people
    const missing = CROWD - [...this.entrants.values()].filter(one => this.isIn(one)).length
    if (somebody && missing > 0)
      for (const bot of champions(this.game, somebody.lv, Math.min(WAVE, missing))) this.enlist(bot)
    const { random } = this.game.settings
    for (const own of this.entrants.values()) {
      const guest = this.playerOf(own)
      if (!guest?.isBot || distance(guest, { x, y }) > WARMTH || random() >= GENEROUS) continue
      this.#burn(guest, random() < LAVISH ? BUNDLE : 1)
    }
    if (++this.#seconds % PAUSE) return
    for (const guest of people) {
      if (distance(guest, { x, y }) > WARMTH) continue
      pay(guest, 'bindMoney', coins(GLOW * this.stage, guest.lv))
      teach(guest, exp(GLOW * this.stage, guest.lv))
    }
    this.tell()
  }

  stateNow(things = '') {
    const left = this.isOver ? 0 : Math.max(0, this.endsAt - this.game.now())
    return { heat: this.heat, left: String(left), things }
  }
  protected report(player: Player): void {
    tell(player, { [ATT.campFireCount]: this.torchesOf(player) })
    player.send(ProtoId.S_181, this.stateNow())
  }

  protected settle(): void {
    noteFought(this.game, bonfire.id, this.#since)
    const givers = [...this.entrants.values()].filter(({ score }) => score > 0)
    givers.sort((a: Entrant, b: Entrant) => b.score - a.score)
    for (const [guest, { score }] of this.audience)
      if (!score) this.conclude(guest, ...inWords('e_fire_idle'))
    this.payEach(givers, (player, own, place) => {
      const things = thanks(player.lv, place)
      sendMail(this.game, player.id, {
        title: 'mail_war',
        text: ['mail_bonfire', own.score, place],
        things,
      })
      if (!own.hasLeft)
        this.conclude(player, ProtoId.S_181, this.stateNow(things.map(thing => thing.join(',')).join(';')))
    })
  }
}
