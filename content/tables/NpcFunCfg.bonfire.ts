import { rows } from '../rows'

export default rows('NpcFunCfg', [{ id: 'f_bonfire', openName: ['FireNpcPanel', ''] }])
