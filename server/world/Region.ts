import { randomUUID } from 'node:crypto'
import { ProtoId } from '../../protocol/ids'
import { placeRecord } from '../../protocol/moves'
import type { Entity, Sight } from './Entity'
import { freeNear, type Grid } from './Grid'
import { Player } from './Player'

/** A figure comes in sight this many columns and rows away, and is lost a little farther off. */
const NEAR = { x: 26, y: 22 }
const FAR = { x: 30, y: 26 }
const BUCKET = 16

/** One copy of a map, with all that stands on it. */
export class Region {
  readonly id = randomUUID()
  readonly map: string
  readonly grid: Grid
  readonly entities = new Map<string, Entity>()
  /** Whom an instance map belongs to; undefined for maps that all share. */
  readonly owner: string | undefined
  // by place, so that a step in a crowd only looks at its surroundings
  readonly #buckets = new Map<number, Set<Entity>>()

  constructor(map: string, grid: Grid, owner?: string) {
    this.map = map
    this.grid = grid
    this.owner = owner
  }

  get players(): Player[] {
    return [...this.entities.values()].filter(entity => entity instanceof Player)
  }

  /** Puts a figure on the map, or on the nearest cell that is free. */
  enter(entity: Entity, x: number, y: number): void {
    const cell = freeNear(this.grid, x, y)
    if (entity.region === this) {
      this.place(entity, cell.x, cell.y)
      entity.tellMove(ProtoId.S_452, placeRecord(entity.id, entity.dir, cell.x, cell.y))
    } else {
      entity.region?.leave(entity)
      entity.region = this
      Object.assign(entity, cell)
      this.entities.set(entity.id, entity)
      this.#bucket(cell.x, cell.y).add(entity)
    }
    // a client that reads of a map forgets whom it saw
    if (entity instanceof Player) forget(entity)
  }

  leave(entity: Entity): void {
    this.entities.delete(entity.id)
    this.#bucket(entity.x, entity.y).delete(entity)
    for (const player of [...entity.watchers]) hide(player, [entity])
    if (entity instanceof Player) forget(entity)
    entity.region = undefined
  }

  /** Moves a figure. Who sees whom changes with it; `show` says so to the players. */
  place(entity: Entity, x: number, y: number): void {
    const from = this.#bucket(entity.x, entity.y)
    const to = this.#bucket(x, y)
    entity.x = x
    entity.y = y
    if (from === to) return
    from.delete(entity)
    to.add(entity)
  }

  /** Tells the players what came in sight and what was lost since the figure last stood still. */
  show(entity: Entity): void {
    for (const player of [...entity.watchers]) if (!within(player, entity, FAR)) hide(player, [entity])
    const around = this.near(entity, NEAR)
    for (const other of around) if (other instanceof Player) reveal(other, [entity])
    if (!(entity instanceof Player)) return
    const lost = [...entity.inSight].filter(other => !within(entity, other, FAR))
    hide(entity, lost)
    reveal(entity, around)
  }

  /** The other figures within so many columns and rows. */
  near(center: Entity, range: { x: number; y: number } = NEAR): Entity[] {
    const found: Entity[] = []
    const to = (at: number) => Math.floor(at / BUCKET)
    for (let row = to(center.y - range.y); row <= to(center.y + range.y); row++)
      for (let col = to(center.x - range.x); col <= to(center.x + range.x); col++)
        for (const other of this.#buckets.get(key(col, row)) ?? [])
          if (other !== center && within(center, other, range)) found.push(other)
    return found
  }

  turn(now: number): void {
    for (const entity of this.entities.values()) entity.turn?.(now)
  }

  #bucket(x: number, y: number): Set<Entity> {
    const at = key(Math.floor(x / BUCKET), Math.floor(y / BUCKET))
    let bucket = this.#buckets.get(at)
    if (!bucket) this.#buckets.set(at, (bucket = new Set()))
    return bucket
  }
}

const key = (col: number, row: number): number => row * 4096 + col

const within = (a: Entity, b: Entity, range: { x: number; y: number }): boolean =>
  Math.abs(a.x - b.x) <= range.x && Math.abs(a.y - b.y) <= range.y

/** Shows figures to a player, those of one kind in one message. */
function reveal(player: Player, entities: Entity[]): void {
  const kinds = new Map<Sight['message'], Sight['entry'][]>()
  for (const entity of entities) {
    if (player.inSight.has(entity)) continue
    player.inSight.add(entity)
    entity.watchers.add(player)
    const { message, entry } = entity.sight()
    const list = kinds.get(message)
    if (list) list.push(entry)
    else kinds.set(message, [entry])
  }
  for (const [message, chrList] of kinds) player.send(message as ProtoId.S_15, { chrList } as never)
}

function forget(player: Player): void {
  for (const other of player.inSight) other.watchers.delete(player)
  player.inSight.clear()
}

function hide(player: Player, entities: Entity[]): void {
  for (const entity of entities) {
    player.inSight.delete(entity)
    entity.watchers.delete(player)
  }
  const [first] = entities
  if (entities.length > 1) player.send(ProtoId.S_462, { list: entities.map(entity => entity.id) })
  else if (first) player.send(ProtoId.S_456, { strValue: first.id })
}
