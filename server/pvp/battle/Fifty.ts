import {
  auditionPrize,
  CROWD,
  fifty,
  fiftyField,
  fiftyPrizes,
  fiftyStarts,
  LIVES,
  levelAt,
} from '../../../content/arenas'
import { ProtoId } from '../../../protocol/ids'
import { Contest, type Entrant } from '../../Contest'
import { anyOf } from '../../dice'
import type { Game } from '../../Game'
import { champions } from '../../recruits'
import { sendMail } from '../../social/mail'
import type { Player } from '../../world/Player'
import { single } from './ladder'
import { placesOf, standingsOf } from './standings'
import { tellArena } from './state'

declare module '../../Role' {
  interface Role {
    /** Its place in the last battle of fifty. */
    fiftyPlace?: number
  }
}
declare module '../../Store' {
  interface Kept {
    /** The last battle of fifty: when it began, and who was the best. */
    fifty?: { since: number; best?: string }
  }
}

/** Those whom the server plays come a few at a time. */
const WAVE = 5
/** What bringing somebody down is worth, and more for who has brought down many. */
const WORTH = 10
const FAME = 2

/** Fifty, each for himself. Whoever has no life left goes home, and has his prize at the end all the same. */
export class Fifty extends Contest {
  readonly name = fifty.name
  readonly map = fiftyField.map
  protected override readonly prepares = 15_000
  protected override readonly lasts: number
  protected override readonly lives = LIVES
  protected override readonly farewell = 6_000
  readonly #since: number

  constructor(game: Game, since: number, lasts: number) {
    super(game)
    this.#since = since
    this.lasts = lasts
  }

  protected override campOf({ id }: Player): string {
    return id
  }
  protected override get isDecided(): boolean {
    return this.game.now() > this.opensAt + WAVE * 20_000 && super.isDecided
  }
  protected startOf() {
    const [x, y] = anyOf(this.game, fiftyStarts) ?? fiftyField.enter
    return { x, y }
  }

  protected override second(): void {
    const people = this.audience.map(([player]) => player)
    const missing = CROWD - this.entrants.size
    const somebody = anyOf(this.game, people)
    if (missing > 0 && somebody) {
      const lv = levelAt(single.of(somebody).step)
      for (const bot of champions(this.game, lv, Math.min(WAVE, missing))) this.enlist(bot)
    }
  }

  protected override fell(victim: Entrant, killer?: Entrant): void {
    if (killer) killer.score += WORTH + victim.kills * FAME
  }

  protected report(player: Player, own: Entrant): void {
    const order = placesOf(this)
    player.send(ProtoId.S_151, {
      time: this.endDate,
      canUseTime: this.wait,
      rank: order.indexOf(own) + 1,
      score: own.score,
      redScore: own.kills,
      lifeCount: own.lives,
      dataMsg: standingsOf(this, order),
    })
  }

  protected settle(): void {
    const order = placesOf(this)
    const best = order[0]?.id
    this.game.store.kept.fifty = { since: this.#since, ...(best && { best }) }
    // the window of the outcome shows the last standings
    this.tell()
    for (const [i, own] of order.entries()) {
      const player = this.playerOf(own)
      if (!player || player.isBot || own.hasLeft) continue
      const place = i + 1
      const prize = fiftyPrizes.find(({ rank: [, last] }) => place <= last)
      const things = prize?.rewards ?? auditionPrize
      player.role.fiftyPlace = place
      const text = ['mail_arena_place', this.name, place] as const
      sendMail(this.game, player.id, { title: 'mail_arena', text, things })
      if (player.region === this.region) player.send(ProtoId.S_152, { result: place === 1 ? 1 : 2 })
      tellArena(player)
    }
  }
}
