import type { TableName } from '../config/DataConst'
import { DataManager } from '../config/DataManager'
import type { Row } from '../config/tables'
import { GameAPI } from './GameAPI'

/** Fills a table with rows that have only the columns a test needs. */
export function put<T extends TableName>(table: T, ...rows: object[]): void {
  const keyed = rows.map((row, i) => [String((row as { id?: unknown }).id ?? i), row as Row<T>] as const)
  DataManager.setTable(table, keyed)
}
/** Sets the player's record. */
export const setPlayer = (record: object): void => {
  GameAPI.selfData = record as typeof GameAPI.selfData
}
