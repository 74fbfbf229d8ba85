import { DataManager } from '../../config/DataManager'
import type { ErrorRow } from '../../config/tables'

/**
 * Loads the error text for a result of the server. Scenes before the main one need this, because the tables aren't
 * loaded there yet.
 */
export function loadRefusalText(result: number, tell: (row: ErrorRow | undefined) => void): void {
  DataManager.loadConfig(() => tell(DataManager.getDatas('ErrorCfg')?.find(row => row.code === result)))
}
