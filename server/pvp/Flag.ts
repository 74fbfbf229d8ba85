import { CIRCLE_RADIUS, TAKING_SECONDS } from '../../content/pvp/wars'
import type { CollectRow } from '../../src/world/tables'
import { distance } from '../world/cells'
import type { Player } from '../world/Player'
import { Thing } from '../world/Thing'
import type { GuildWar } from './GuildWar'

/**
 * A flag for which guilds fight. A player takes it for his guild by staying in its circle, while nobody of another guild is
 * there.
 */
export class Flag extends Thing {
  /** The flag can't be taken by standing in its circle, like that of the throne, which belongs to the holder of the hall. */
  isFixed = false
  readonly #war: GuildWar
  /** The player who is taking the flag. */
  taker: Player | undefined
  /** Seconds for which `taker` has been in the circle. */
  progress = 0

  constructor(war: GuildWar, row: CollectRow, [x, y]: readonly [number, number]) {
    super(row, { map: row.mapId ?? '', template: row.id, x, y, radius: 0, count: 1, back: 0 })
    this.#war = war
  }

  /** The id of the guild that holds the flag; empty for none. */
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
    const sight = super.sight()
    return { ...sight, entry: { ...sight.entry, targetId: this.owner, targetName: this.ownerName } }
  }

  isNear(player: Player): boolean {
    return player.region === this.region && !player.isDead && distance(player, this) <= CIRCLE_RADIUS
  }

  /** Counts one second more of taking the flag. Returns the id of the guild that has taken it now, if one has. */
  advance(fighters: readonly Player[]): string | undefined {
    if (this.isFixed) return undefined
    const near = fighters.filter(fighter => this.isNear(fighter))
    if (!this.taker || !near.includes(this.taker)) {
      this.taker = near.find(({ camp }) => camp !== this.owner)
      this.progress = 0
    }
    const { taker } = this
    if (!taker || near.some(({ camp }) => camp !== taker.camp)) return undefined
    if (++this.progress < TAKING_SECONDS) return undefined
    this.taker = undefined
    this.progress = 0
    return taker.camp
  }
}
