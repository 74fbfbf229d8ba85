// The windows that open when a player talks to somebody.
import { rows } from '../rows'

export default rows('NpcFunCfg', [
  { id: 'f_talk', openName: ['NpcPanel', ''] },
  // the client shows the points of the secret realm in the first link of this one
  { id: 't284', openName: ['NpcPanel', ''] },
  { id: 'f_transfer', openName: ['NpcTransferPanel', ''] },
])
