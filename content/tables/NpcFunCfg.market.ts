// The window of a stall (摆摊). The client knows this id.
import { rows } from '../rows'

export default rows('NpcFunCfg', [{ id: 't267', openName: ['BaitanPanel', ''] }])
