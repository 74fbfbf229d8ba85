import { DataManager } from '../src/config/DataManager'
import { entries, names } from './tables'

/** Loads all tables of the game into the client's `DataManager`, for tests. */
export function useGameTables(): void {
  for (const name of names) DataManager.setTable(name, entries(name))
}
