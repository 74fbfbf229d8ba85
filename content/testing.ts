import { DataConst } from '../src/config/DataConst'
import { DataManager } from '../src/config/DataManager'
import { entries } from './tables'

/** Gives a test of the client the tables of the game. */
export function useGameTables(): void {
  for (const name of Object.values(DataConst)) DataManager.setTable(name, entries(name))
}
