import { rows } from '../rows'

export default rows('NpcFunCfg', [{ id: 't267', openName: ['BaitanPanel', ''] }])
