import { chests, island, realm } from '../bosses/secretRealms'
import { rows } from '../rows'
import { thing } from './CollectCfg'

// What is in them goes by the opener's level.
export default rows('CollectCfg', { references: { mapId: 'MapCfg' } }, [
  ...chests.map(({ id, name }) => thing(island.map, id, name, 604103, 2000, [])),
  thing(realm.map, realm.chest, '秘境宝箱', 604103, 2000, []),
])
