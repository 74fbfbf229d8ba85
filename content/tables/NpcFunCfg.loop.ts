// The window of the demon tasks (除魔任务).
import { rows } from '../rows'

export default rows('NpcFunCfg', [{ id: 'f_loop', openName: ['TaskLoopPanel', ''] }])
