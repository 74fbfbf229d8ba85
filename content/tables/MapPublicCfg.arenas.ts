// The condition for entering the battle of fifty (五十人决赛).
import { arenas, fiftyField } from '../pvp/arenas'
import { rows } from '../rows'
import { fromLevel } from './MapPublicCfg'

export default rows('MapPublicCfg', { references: { id: 'MapCfg' } }, [
  fromLevel(fiftyField.map, arenas.opens),
])
