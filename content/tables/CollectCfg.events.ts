import { rows } from '../rows'
import { hunt } from '../world/events'
import { thing } from './CollectCfg'

// What is in it changes with the days: `TanbaoCfg` has it.
export default rows('CollectCfg', { references: { mapId: 'MapCfg' } }, [
  thing(hunt.map, hunt.chest, '流沙宝箱', 604103, 2000, []),
])
