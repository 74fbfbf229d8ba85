import { DataManager } from '../../config/DataManager'
import type { ErrorRow } from '../../config/tables'

/**
 * The text for a result of the server, for scenes that are up before the error texts are loaded. They are among
 * the tables that the main scene needs anyway.
 */
export function refusal(result: number, tell: (row: ErrorRow | undefined) => void): void {
  DataManager.loadConfig(() => tell(DataManager.getDatas('ErrorCfg')?.find(row => row.code === result)))
}
