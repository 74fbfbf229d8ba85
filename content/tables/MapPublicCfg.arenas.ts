import { arenas, fifty, fiftyField } from '../arenas'
import { rows } from '../rows'
import { fromLevel, whileOpen } from './MapPublicCfg'

export default rows('MapPublicCfg', { points: { id: 'MapCfg' } }, [
  whileOpen(fifty.id, fromLevel(fiftyField.map, arenas.opens)),
])
