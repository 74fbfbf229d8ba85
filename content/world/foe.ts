import type { CellPair, MonsterRow } from '../../src/world/tables'

/** A monster that the server puts in its place at a level of its choice. */
export interface Foe {
  id: string
  name: string
  at: CellPair
  /** The monster's row at a level. */
  row(level: number): MonsterRow
}
