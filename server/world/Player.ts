import type { Body, ReplyOf } from '../../protocol/codec'
import { buildReply, MOVEMENT } from '../../protocol/frames'
import type { ProtoId } from '../../protocol/ids'
import type { Game } from '../Game'
import type { Link } from '../Link'
import type { Place, Role } from '../Role'
import { Entity, type Sight } from './Entity'
import { isAbroad } from './maps'
import { Walk } from './Walk'

/** A character in the world. */
export class Player extends Entity {
  readonly game: Game
  readonly role: Role
  readonly inSight = new Set<Entity>()
  readonly walk = new Walk(this)
  /** Its connections: to this server, and to the cross-server server while it plays there. */
  main: Link | undefined
  cross: Link | undefined
  /** When it was left without a connection. */
  lostAt = 0
  /** Where it arrives once its client has reached the cross-server server. */
  goal: Place | undefined
  /** Above 0 for those who may use the GM words. */
  gm = 0

  constructor(game: Game, role: Role) {
    super(role.id)
    this.game = game
    this.role = role
  }

  /** The name as other servers see it: a prefix tells where somebody comes from. */
  get fullName(): string {
    return `${this.game.server.id}.${this.role.name}`
  }

  get link(): Link | undefined {
    return this.cross?.isOpen ? this.cross : this.main
  }

  send<I extends ProtoId>(id: I, body?: Body<NonNullable<ReplyOf<I>>>): void {
    this.link?.send(id, body)
  }

  sendFrame(frame: Uint8Array): void {
    this.link?.sendFrame(frame)
  }

  sendMove(id: ProtoId, record: Uint8Array): void {
    this.sendFrame(buildReply({ id, kind: MOVEMENT, body: record }))
  }

  get place(): Place {
    const { region, role } = this
    return region ? { map: region.map, x: this.x, y: this.y } : { map: role.map, x: role.x, y: role.y }
  }

  get isAbroad(): boolean {
    return isAbroad(this.place.map)
  }

  /** Writes down what changes at every step. */
  remember(): void {
    Object.assign(this.role, this.place)
  }

  sight(): Sight {
    const { role, x, y } = this
    const entry = {
      id: role.id,
      name: this.fullName,
      serverId: this.game.server.id,
      currentX: x,
      currentY: y,
      vocation: role.job,
      sex: role.sex,
      lv: role.lv,
    }
    return { message: 15, entry: { ...entry, ...this.game.gather('appearance', this) } }
  }
}
