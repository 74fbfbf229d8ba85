// The plants that players gather for the bonfire (引火草).
import { bonfire, tinder } from '../pvp/bonfire'
import { rows } from '../rows'
import { collectable } from './CollectCfg'

const GRASS = 604101

export default rows('CollectCfg', { references: { mapId: 'MapCfg' } }, [
  collectable({ on: bonfire.map, id: tinder.id, name: tinder.name, resId: GRASS }),
])
