// The window of a stall (摆摊).
import { rows } from '../rows'

export default rows('NpcFunCfg', [{ id: 't267', openName: ['BaitanPanel', ''] }])
