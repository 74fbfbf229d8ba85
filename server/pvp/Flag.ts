import { CIRCLE, TAKING } from '../../content/pvp/wars'
import type { CollectRow } from '../../src/world/tables'
import { distance } from '../world/cells'
import type { Player } from '../world/Player'
import { Thing } from '../world/Thing'
import type { GuildWar } from './GuildWar'

/** A flag in its circle. The first guild there takes it, unless others stand in the circle, too. */
export class Flag extends Thing {
  /** One waits for it in vain. */
  isFixed = false
  readonly #war: GuildWar
  taker: Player | undefined
  /** For how many seconds he has been taking it. */
  progress = 0

  constructor(war: GuildWar, row: CollectRow, [x, y]: readonly [number, number]) {
    super(row, { map: row.mapId ?? '', template: row.id, x, y, radius: 0, count: 1, back: 0 })
    this.#war = war
  }

  /** The guild that holds it. */
  get owner(): string {
    return this.#war.holders[this.row.id] ?? ''
  }
  set owner(guild: string) {
    this.#war.holders[this.row.id] = guild
  }
  get ownerName(): string {
    return this.#war.guildName(this.owner)
  }

  override sight() {
    const seen = super.sight()
    return { ...seen, entry: { ...seen.entry, targetId: this.owner, targetName: this.ownerName } }
  }

  isNear(player: Player): boolean {
    return player.region === this.region && !player.isDead && distance(player, this) <= CIRCLE
  }

  /** One second more. Tells whether it has been taken. */
  wave(fighters: readonly Player[]): boolean {
    if (this.isFixed) return false
    const near = fighters.filter(one => this.isNear(one))
    if (!this.taker || !near.includes(this.taker)) {
      this.taker = near.find(({ camp }) => camp !== this.owner)
      this.progress = 0
    }
    const { taker } = this
    if (!taker || near.some(({ camp }) => camp !== taker.camp)) return false
    if (++this.progress < TAKING) return false
    this.owner = taker.camp ?? ''
    this.taker = undefined
    this.progress = 0
    return true
  }
}
