import type { TableName } from './DataConst'

/** A row of a table whose row type nobody has declared yet. */
// biome-ignore lint/suspicious/noExplicitAny: the columns are unknown until the room that reads them names them
export type LooseRow = Record<string, any>

/**
 * The row type of each design table. A room declares the rows that it reads in its own `tables.ts`:
 *
 *     declare module '../config/tables' {
 *       interface Tables {
 *         StrenLvCfg: { level: number; cost: [item: number, count: number][] }
 *       }
 *     }
 *     export {}
 */
// biome-ignore lint/suspicious/noEmptyInterface: filled by the rooms
export interface Tables {}

export type Row<T extends TableName> = T extends keyof Tables ? Tables[T] : LooseRow
