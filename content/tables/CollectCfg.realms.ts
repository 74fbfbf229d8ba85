// The chests of the moonlit island (苍月岛) and the secret realm (太古秘境). The server fills them by the opener's level.
import { chests, island, realm } from '../bosses/secretRealms'
import { rows } from '../rows'
import { thing } from './CollectCfg'

export default rows('CollectCfg', { references: { mapId: 'MapCfg' } }, [
  ...chests.map(({ id, name }) => thing(island.map, id, name, 604103, 2000, [])),
  thing(realm.map, realm.chest, '秘境宝箱', 604103, 2000, []),
])
