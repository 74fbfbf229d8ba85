// The conditions for coming to the bonfire in the desert (大漠篝火).
import { bonfire } from '../pvp/bonfire'
import { rows } from '../rows'
import { fromLevel, whileOpen } from './MapPublicCfg'

const { id, map, opens } = bonfire

export default rows('MapPublicCfg', { references: { id: 'MapCfg' } }, [whileOpen(id, fromLevel(map, opens))])
