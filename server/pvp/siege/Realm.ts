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
 * there. (The `camp` of a fighter isn't one of these, but his side: the id of his guild.)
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
    const campFlag = anyOf(
      this.game,
      this.flags.filter(flag => flag.owner === entrant.camp && flag !== this.#throne),
    )
    return campFlag
      ? randomCellNear(this.game, campFlag, CIRCLE_RADIUS, CIRCLE_RADIUS)
      : super.startOf(entrant)
  }

  /** The flag of the camp that a bot should take; `undefined` if its guild holds it, or if the bot isn't a scout. */
  #campFlagFor(player: Player): Flag | undefined {
    const campFlags = this.flags.filter(flag => flag !== this.#throne)
    const campFlag = campFlags[SCOUTS.indexOf(this.placeOf(player))]
    return campFlag?.owner === player.camp ? undefined : campFlag
  }
  protected override goalOf(player: Player): Cell | undefined {
    return this.#campFlagFor(player) ?? super.goalOf(player)
  }
  protected override isAtWork(player: Player): boolean {
    const campFlag = this.#campFlagFor(player)
    return campFlag ? campFlag.isNear(player) : super.isAtWork(player)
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
