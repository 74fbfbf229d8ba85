import { arenas, fiftyField } from '../pvp/arenas'
import { rows } from '../rows'
import { fromLevel } from './MapPublicCfg'

export default rows('MapPublicCfg', { references: { id: 'MapCfg' } }, [
  fromLevel(fiftyField.map, arenas.opens),
])
