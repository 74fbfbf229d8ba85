import { DataManager } from '../src/config/DataManager'
import { entries, names } from './tables'

/** Gives a test of the client the tables of the game. */
export function useGameTables(): void {
  for (const name of names) DataManager.setTable(name, entries(name))
}
