import { ProtoId } from '../../protocol/ids'
import type { SkillRow, TrapRow } from '../../src/combat/tables'
import { type Cell, next, wrapped } from './cells'
import { Entity, type Sight, SightMessage } from './Entity'
import type { Fighter } from './Fighter'
import { deal } from './hits'
import { Player } from './Player'
import { mayHarm } from './relations'
import { covers, inShape } from './scope'

/** The `type` of S_601 for hits that come from the ground. */
const FROM_GROUND = 3
/** The delay of a connection, in ms, that nobody notices. */
const FAST = 100
/** The longest delay of a connection, in ms, for which a boss's mark hits later. */
const SLOWEST = 1_200
let created = 0

/** What a skill leaves on the ground: it hits those who stand there, once or several times. */
export class Trap extends Entity {
  readonly row: TrapRow
  readonly from: Fighter
  readonly #skill: SkillRow
  /** When the trap hits next; 0 until its first turn. */
  #hitsAt = 0
  /** How often the trap still hits. */
  #hitsLeft: number

  constructor(row: TrapRow, skill: SkillRow, from: Fighter, dir = from.dir) {
    super(`t${++created}`)
    this.row = row
    this.from = from
    this.dir = wrapped(dir)
    this.#skill = skill
    this.#hitsLeft = row.times
  }

  sight(): Sight {
    const { id, row, from, x, y, dir } = this
    return { message: SightMessage.trap, entry: { id, resId: row.id, chrId: from.id, x, y, dir } }
  }

  /** Ms for which players have been warned of the next hit. Each hit has as long a warning as the first one. */
  warningTime(now: number): number {
    const warnedSince = this.#hitsAt - this.row.first
    return this.#hitsAt ? now - warnedSince : 0
  }

  /** Whether the trap will hit a fighter on that cell. */
  reaches(cell: Cell): boolean {
    const { row, dir } = this
    return row.mainAttrScopePars !== undefined && covers(row.mainAttrScopePars, this, dir, cell)
  }

  override turn(now: number): void {
    if (!this.#hitsAt) {
      this.#hitsAt = now + this.row.first
      if (this.#isBossMark) this.#warn()
    }
    if (now < this.#hitsAt) return
    this.#hitsAt += this.row.every
    this.#hitAll()
    if (--this.#hitsLeft > 0) return
    // its last hit is shown before it disappears
    this.tell(ProtoId.S_604, { id: this.id })
    this.region?.leave(this)
  }

  /** Whether it is the mark of a boss, which players can avoid: only such marks take a share of the target's life. */
  get #isBossMark(): boolean {
    return this.row.share !== undefined
  }

  /** Informs the features about the players on it. */
  #warn(): void {
    for (const player of this.region?.players ?? [])
      if (this.reaches(player)) player.game.announce('marked', player)
  }

  /** Hits everybody who stands on it. */
  #hitAll(): void {
    const { from, row, dir } = this
    // after its owner's death it harms nobody
    if (from.isDead || from.region !== this.region || !row.mainAttrScopePars) return
    const targets = inShape(from, row.mainAttrScopePars, this, [], dir).filter(other => mayHarm(from, other))
    this.#strike(targets.filter(target => !this.#latenessOf(target)))
    for (const target of targets) if (this.#latenessOf(target)) this.#strikeLater(target)
    const [, , [length]] = row.mainAttrScopePars
    if (row.rush && from.canMove) this.#rush(row.rush, length)
  }

  #strike(targets: readonly Fighter[]): void {
    const { from, row, x, y } = this
    const { power = 0 } = this.#skill
    const cast = { skillId: this.#skill.realId, type: FROM_GROUND, trapId: row.id, targetX: x, targetY: y }
    if (targets.length) deal(from, targets, { ...row, power }, this, cast)
  }

  /** Ms by which a boss's mark hits a player later, because he sees it later, and is later seen to step out of it. */
  #latenessOf(target: Fighter): number {
    const lag = this.#isBossMark && target instanceof Player ? (target.link?.lag ?? 0) : 0
    return lag > FAST ? Math.min(lag, SLOWEST) : 0
  }
  #strikeLater(target: Fighter): void {
    const { from, region } = this
    region?.after(this.#latenessOf(target), () => {
      if (!from.isDead && from.region === region && mayHarm(from, target) && this.reaches(target))
        this.#strike([target])
    })
  }

  /** Moves its owner along the marked line, as far as the ground is free. */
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
    // nobody is hit any more: this only shows the rush
    deal(from, [], {}, from, { skillId: skill, angle: dir, targetX: end.x, targetY: end.y })
  }
}
