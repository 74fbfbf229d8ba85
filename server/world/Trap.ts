import { ProtoId } from '../../protocol/ids'
import type { SkillRow, TrapRow } from '../../src/combat/tables'
import { type Cell, next } from './cells'
import { Entity, type Sight } from './Entity'
import type { Fighter } from './Fighter'
import { deal } from './hits'
import { Player } from './Player'
import { mayHarm } from './relations'
import { covers, inShape } from './scope'

/** The kind of a cast that comes from the ground. */
const LAID = 3
/** Round trips in ms: up to FAST nobody notices them, and a boss waits for nobody longer than SLOWEST. */
const [FAST, SLOWEST] = [100, 1_200]
let laid = 0

/** What lies on the ground after a skill, and hits those who stand there. */
export class Trap extends Entity {
  readonly row: TrapRow
  readonly from: Fighter
  readonly #skill: SkillRow
  #next = 0
  #times: number

  constructor(row: TrapRow, skill: SkillRow, from: Fighter, dir = from.dir) {
    super(`t${++laid}`)
    this.row = row
    this.from = from
    this.dir = dir & 7
    this.#skill = skill
    this.#times = row.times
  }

  sight(): Sight {
    const { id, row, from, x, y, dir } = this
    return { message: 19, entry: { id, resId: row.id, chrId: from.id, x, y, dir } }
  }

  /** How long it has been seen, in ms, while nothing has happened yet. */
  ageAt(now: number): number {
    return this.#next ? now - this.#next + this.row.first : 0
  }

  /** Whether it will hit who stands there. */
  reaches(cell: Cell): boolean {
    const { row, dir } = this
    return row.mainAttrScopePars !== undefined && covers(row.mainAttrScopePars, this, dir, cell)
  }

  override turn(now: number): void {
    if (!this.#next) {
      this.#next = now + this.row.first
      if (this.row.share) this.#warn()
    }
    if (now < this.#next) return
    this.#next += this.row.every
    this.#spring()
    if (--this.#times > 0) return
    // what it does at its end is seen before it goes
    this.tell(ProtoId.S_604, { id: this.id })
    this.region?.leave(this)
  }

  #warn(): void {
    for (const one of this.region?.players ?? []) if (this.reaches(one)) one.game.announce('marked', one)
  }

  #spring(): void {
    const { from, row, dir } = this
    // nobody strikes from the grave
    if (from.isDead || from.region !== this.region || !row.mainAttrScopePars) return
    const targets = inShape(from, row.mainAttrScopePars, this, [], dir).filter(other => mayHarm(from, other))
    this.#strike(targets.filter(one => !this.#latenessOf(one)))
    for (const one of targets) if (this.#latenessOf(one)) this.#strikeLater(one)
    if (row.rush && from.canMove) this.#rush(row.rush, row.mainAttrScopePars[2][0])
  }

  #strike(targets: readonly Fighter[]): void {
    const { from, row, x, y } = this
    const { power = 0 } = this.#skill
    const told = { skillId: this.#skill.realId, type: LAID, trapId: row.id, targetX: x, targetY: y }
    if (targets.length) deal(from, targets, { ...row, power }, this, told)
  }

  /** How much later than here somebody sees what a boss marks, and is seen to step out of it: ms. */
  #latenessOf(one: Fighter): number {
    const lag = this.row.share && one instanceof Player ? (one.link?.lag ?? 0) : 0
    return lag > FAST ? Math.min(lag, SLOWEST) : 0
  }
  #strikeLater(one: Fighter): void {
    const { from, region } = this
    region?.after(this.#latenessOf(one), () => {
      if (!from.isDead && from.region === region && mayHarm(from, one) && this.reaches(one))
        this.#strike([one])
    })
  }

  /** Takes its owner along, as far as the ground is free. */
  #rush(skill: string, length: number): void {
    const { from, dir, region } = this
    let end: Cell = { x: from.x, y: from.y }
    for (let i = 1; i <= length; i++) {
      const { x, y } = next(this, dir, i)
      if (region?.grid.isBlocked(x, y)) break
      end = { x, y }
    }
    from.dir = dir
    from.shift(end)
    deal(from, [], {}, from, { skillId: skill, angle: dir, targetX: end.x, targetY: end.y })
  }
}
