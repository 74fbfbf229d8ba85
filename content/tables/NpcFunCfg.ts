import { rows } from '../rows'

export default rows('NpcFunCfg', [
  { id: 'f_talk', openName: ['NpcPanel', ''] },
  { id: 'f_transfer', openName: ['NpcTransferPanel', ''] },
])
