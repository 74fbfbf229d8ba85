import { den } from '../guildHunts'
import { rows } from '../rows'
import { forGuilds } from './MapPublicCfg'

export default rows('MapPublicCfg', { points: { id: 'MapCfg' } }, [forGuilds(den.map, den.opens)])
