import { ProtoId } from '../../protocol/ids'
import type { SkillRow, TrapRow } from '../../src/combat/tables'
import { Entity, type Sight } from './Entity'
import type { Fighter } from './Fighter'
import { deal } from './hits'
import { mayHarm } from './relations'
import { inShape } from './scope'

/** The kind of a cast that comes from the ground. */
const LAID = 3
let laid = 0

/** What lies on the ground after a skill, and hits those who stand there. */
export class Trap extends Entity {
  readonly row: TrapRow
  readonly from: Fighter
  readonly #skill: SkillRow
  #next = 0
  #times: number

  constructor(row: TrapRow, skill: SkillRow, from: Fighter) {
    super(`t${++laid}`)
    this.row = row
    this.from = from
    this.dir = from.dir
    this.#skill = skill
    this.#times = row.times
  }

  sight(): Sight {
    const { id, row, from, x, y, dir } = this
    return { message: 19, entry: { id, resId: row.id, chrId: from.id, x, y, dir } }
  }

  override turn(now: number): void {
    this.#next ||= now + this.row.first
    if (now < this.#next) return
    this.#next += this.row.every
    this.#spring()
    if (--this.#times > 0) return
    // what it does at its end is seen before it goes
    this.tell(ProtoId.S_604, { strValue: this.id })
    this.region?.leave(this)
  }

  #spring(): void {
    const { from, row, x, y } = this
    // nobody strikes from the grave
    if (from.isDead || from.region !== this.region || !row.mainAttrScopePars) return
    const targets = inShape(from, row.mainAttrScopePars, this).filter(other => mayHarm(from, other))
    if (!targets.length) return
    const told = { skillId: this.#skill.realId, type: LAID, trapId: row.id, targetX: x, targetY: y }
    deal(from, targets, row, this, told)
  }
}
