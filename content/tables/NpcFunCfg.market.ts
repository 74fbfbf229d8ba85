// The window of a stall (摆摊).
import { rows } from '../rows'

/** The id by which the client knows the window. */
export const STALL = 't267'

export default rows('NpcFunCfg', [{ id: STALL, openName: ['BaitanPanel', ''] }])
