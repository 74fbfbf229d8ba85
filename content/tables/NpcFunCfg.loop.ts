import { rows } from '../rows'

export default rows('NpcFunCfg', [{ id: 'f_loop', openName: ['TaskLoopPanel', ''] }])
