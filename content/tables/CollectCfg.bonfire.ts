// The plants that players gather for the bonfire (引火草).
import { bonfire, tinder } from '../pvp/bonfire'
import { rows } from '../rows'
import { TOUCHED, thing } from './CollectCfg'

const GRASS = 604101

export default rows('CollectCfg', { references: { mapId: 'MapCfg' } }, [
  thing(bonfire.map, tinder.id, tinder.name, GRASS, 0, [], TOUCHED),
])
