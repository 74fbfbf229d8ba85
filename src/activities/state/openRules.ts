// The conditions under which activities are open for a player. Client and server share them.
import { meetsRule, type Standing } from '../../hud/systems/openRules'

/** The columns of an activity that decide whether it is open. */
interface Rule {
  id: string
  openType?: number
  openPars?: (string | number)[]
  settled?: number
}

/** The conditions of systems (`openType`) that activities can have, too: by level, day, task and rank. */
const sharedTypes = [0, 2, 3, 7, 8, 16, 20, 26, 27, 28]
/** The condition of activities that are open even if the server doesn't list them as running. */
const ALWAYS_RUNNING = 27

/** Whether an activity is open for a player, if it is running. */
export const meetsOpenRule = ({ openType = -1, ...rule }: Rule, who: Standing): boolean =>
  sharedTypes.includes(openType) && meetsRule({ name: '', openType, ...rule }, who)
/** Whether an activity is open even if it isn't running. */
export const ignoresTime = ({ openType }: Rule): boolean => openType === ALWAYS_RUNNING
