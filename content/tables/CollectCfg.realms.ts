// The chests of the moonlit island (苍月岛) and the secret realm (太古秘境). The server fills them by the opener's level.
import { chests, island, realm } from '../bosses/secretRealms'
import { rows } from '../rows'
import { CHEST, collectable } from './CollectCfg'

export default rows('CollectCfg', { references: { mapId: 'MapCfg' } }, [
  ...chests.map(({ id, name }) => collectable({ on: island.map, id, name, resId: CHEST, time: 2_000 })),
  collectable({ on: realm.map, id: realm.chest, name: '秘境宝箱', resId: CHEST, time: 2_000 }),
])
