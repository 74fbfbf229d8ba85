import { landSpoils, lands, territory } from '../../../content/pvp/wars'
import { ProtoId } from '../../../protocol/ids'
import { type Guild, guildNamed } from '../../base/people/guilds'
import type { Game } from '../../Game'
import type { Cell } from '../../world/cells'
import type { Player } from '../../world/Player'
import { GuildWar, type Term } from '../GuildWar'

declare module '../../disk/Store' {
  interface Kept {
    /** Which guild holds a land, by its id. */
    lands?: Record<string, string>
  }
}

/** Whose the lands are now: id, name, and the guild. */
export const landsOf = (game: Game, owners = game.store.kept.lands ?? {}) =>
  lands.map(({ id, name }) => ({
    id,
    name,
    ownerName: guildNamed(game, owners[id] ?? '')?.name ?? '',
  }))

/** What a guild has won is that of the one with which it merges. */
export function passLands({ store }: Game, from: Guild, to: Guild): void {
  const { lands = {} } = store.kept
  for (const [land, owner] of Object.entries(lands)) if (owner === from.id) lands[land] = to.id
}

/** Four lands, each with its flag: the holders at the end keep them for a week. */
export class TerritoryWar extends GuildWar {
  protected override readonly poles = lands
  protected override readonly least = 180_000

  constructor(game: Game, term: Term) {
    super(game, territory, term)
  }

  /** Bots go for one land after the other. */
  protected override goalOf(player: Player): Cell | undefined {
    const first = [...new Set([...this.entrants.values()].map(({ camp }) => camp))].indexOf(player.camp ?? '')
    return this.flags[(first + (this.placeOf(player) >> 1)) % lands.length]
  }

  protected override second(): void {
    this.waveFlags()
  }
  get owners(): Record<string, string> {
    return Object.fromEntries(this.flags.map(({ row, owner }) => [row.id, owner]))
  }

  stateNow() {
    return {
      time: Math.max(0, this.endsAt - this.game.now()),
      canUseTime: this.wait,
      list: landsOf(this.game, this.owners),
    }
  }
  protected report(player: Player): void {
    player.send(ProtoId.S_130, this.stateNow())
  }

  protected override settle(): void {
    super.settle()
    const { game, owners } = this
    game.store.kept.lands = owners
    this.payEach(this.entrants.values(), (player, own) => {
      if (!this.hasEarned(player)) return
      const held = Object.values(owners).filter(guild => guild === own.camp).length
      this.reward(player, held > 0, {
        title: 'mail_war',
        text: ['mail_war_lands', this.name, held],
        things: landSpoils(held, player.lv),
      })
    })
  }
}
