import { CIRCLE_RADIUS, camps, realmSiege, throne } from '../../../content/pvp/wars'
import { ProtoId } from '../../../protocol/ids'
import { announceAll } from '../../base/announce'
import { anyOf, randomCellNear } from '../../base/dice'
import type { Entrant } from '../../base/fights/Contest'
import type { Guild } from '../../base/people/guilds'
import type { Game } from '../../Game'
import type { Cell } from '../../world/cells'
import type { Player } from '../../world/Player'
import type { Flag } from '../Flag'
import type { Term } from '../GuildWar'
import { Siege } from './Siege'

/** The numbers of the two bots of each guild that take the camps (see `placeOf`). */
const SCOUTS = [2, 4]

/**
 * The cross-server siege (跨服攻沙). Beside the way to the palace are two camps with flags: the guild that holds one revives
 * there.
 */
export class Realm extends Siege {
  protected override readonly poles = [...camps, throne]

  constructor(game: Game, term: Term) {
    super(game, term, realmSiege)
  }

  get #throne(): Flag | undefined {
    return this.flags.find(({ row }) => row.id === throne.id)
  }

  override openToAll(): void {
    super.openToAll()
    if (this.#throne) this.#throne.isFixed = true
  }
  protected override startOf(entrant: Entrant): Cell {
    const camp = anyOf(
      this.game,
      this.flags.filter(flag => flag.owner === entrant.camp && flag !== this.#throne),
    )
    return camp ? randomCellNear(this.game, camp, CIRCLE_RADIUS, CIRCLE_RADIUS) : super.startOf(entrant)
  }

  /** The camp that a bot should take; `undefined` if its guild holds that, or if the bot isn't one of the scouts. */
  #campFor(player: Player): Flag | undefined {
    const campFlags = this.flags.filter(flag => flag !== this.#throne)
    const camp = campFlags[SCOUTS.indexOf(this.placeOf(player))]
    return camp?.owner === player.camp ? undefined : camp
  }
  protected override goalOf(player: Player): Cell | undefined {
    return this.#campFor(player) ?? super.goalOf(player)
  }
  protected override isAtWork(player: Player): boolean {
    const camp = this.#campFor(player)
    return camp ? camp.isNear(player) : super.isAtWork(player)
  }

  protected override duringFight(): void {
    this.advanceFlags()
    super.duringFight()
    const throneFlag = this.#throne
    if (throneFlag && throneFlag.owner !== this.holder) this.give(throneFlag, this.holder)
  }

  protected override report(player: Player): void {
    player.send(ProtoId.S_192, this.stateFor(player))
  }
  override stateFor(player: Player) {
    const messageOf = ({ row, ownerName }: Flag) => ({ id: row.id, ownerName })
    const throneFlag = this.#throne
    return {
      ...super.stateFor(player),
      flagMsg: this.flags.filter(flag => flag !== throneFlag).map(messageOf),
      ...(throneFlag && { kingMsg: messageOf(throneFlag) }),
    }
  }

  protected override won(guild: Guild): void {
    announceAll(this.game, 'realm_won', guild.name)
  }
}
