// The chests of the treasure hunt (荒野寻宝). They have no drops here, since `TanbaoCfg` has them by the server's day.
import { rows } from '../rows'
import { treasureHunt } from '../world/events'
import { thing } from './CollectCfg'

export default rows('CollectCfg', { references: { mapId: 'MapCfg' } }, [
  thing(treasureHunt.map, treasureHunt.chest, '流沙宝箱', 604103, 2000, []),
])
