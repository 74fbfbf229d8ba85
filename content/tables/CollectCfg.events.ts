// The chests of the treasure hunt (荒野寻宝). They have no drops here, since `TanbaoCfg` has them by the server's day.
import { rows } from '../rows'
import { treasureHunt } from '../world/events'
import { CHEST, collectable } from './CollectCfg'

export default rows('CollectCfg', { references: { mapId: 'MapCfg' } }, [
  collectable({ on: treasureHunt.map, id: treasureHunt.chest, name: '流沙宝箱', resId: CHEST, time: 2_000 }),
])
