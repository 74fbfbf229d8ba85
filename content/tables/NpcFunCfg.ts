// The windows that open when a player talks to somebody.
import { rows } from '../rows'

/** The window in which players trade points of the secret realm for honour. The client knows this id. */
export const HONOUR_TRADE = 't284'

export default rows('NpcFunCfg', [
  { id: 'f_talk', openName: ['NpcPanel', ''] },
  // the client writes the points into its first link
  { id: HONOUR_TRADE, openName: ['NpcPanel', ''] },
  { id: 'f_transfer', openName: ['NpcTransferPanel', ''] },
])
