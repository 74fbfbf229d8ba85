import { MoveMode } from '../../protocol/frames'
import { ProtoId } from '../../protocol/ids'
import { stepRecord } from '../../protocol/moves'
import { directionTo, distance, next } from './cells'
import { Entity, type Sight } from './Entity'
import type { Player } from './Player'

/** It sets out when its owner is so many cells away, and goes a cell in so many ms. */
const FAR = 3
const STEP = 130
const SPEED = 2

/** A partner or a pet: it keeps near its owner, and nobody can harm it. */
export class Companion extends Entity {
  readonly #owner: Player
  readonly #show: (at: { x: number; y: number }) => Sight
  /** The client moves its own pet by itself. */
  readonly #isPet: boolean
  #arrives = 0

  /** Without a pet's template it is the partner. */
  constructor(owner: Player, pet?: string) {
    super(`${owner.id}${pet ? 'p' : 'h'}`)
    this.#owner = owner
    this.#isPet = !!pet
    const common = { id: this.id, chrId: owner.id, name: owner.fullName }
    this.#show = ({ x, y }) =>
      pet
        ? { message: 20, entry: { ...common, templateId: pet, currentX: x, currentY: y } }
        : {
            message: 18,
            entry: { ...common, x, y, moveSpeed: SPEED, hp: 1, maxHp: 1, lv: owner.role.partner ?? 1 },
          }
  }

  sight(): Sight {
    return this.#show(this)
  }

  override turn(now: number): void {
    const owner = this.#owner
    const { region } = this
    const far = distance(this, owner)
    if (!region || far < FAR || now < this.#arrives) return
    const { x, y } = next(owner, directionTo(owner, this))
    this.dir = directionTo(this, owner)
    this.#arrives = now + far * STEP
    region.place(this, x, y)
    const record = stepRecord(this.id, this.dir, x, y, MoveMode.run)
    for (const player of this.watchers)
      if (!(this.#isPet && player === owner)) player.sendMove(ProtoId.S_451, record)
    region.show(this)
  }
}
