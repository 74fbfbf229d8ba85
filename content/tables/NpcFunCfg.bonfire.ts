// The window of the bonfire in the desert (大漠篝火).
import { rows } from '../rows'

export default rows('NpcFunCfg', [{ id: 'f_bonfire', openName: ['FireNpcPanel', ''] }])
