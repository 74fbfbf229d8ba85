import { rows } from '../rows'

export default rows('NpcFunCfg', [
  { id: 'f_talk', openName: ['NpcPanel', ''] },
  // the client follows the points of the realm while it talks to this one
  { id: 't284', openName: ['NpcPanel', ''] },
  { id: 'f_transfer', openName: ['NpcTransferPanel', ''] },
])
