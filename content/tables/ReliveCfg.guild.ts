// How players revive in the guild's den (行会魔窟).
import { rows } from '../rows'
import { den } from '../social/guildHunts'
import { atEntrance } from './ReliveCfg'

export default rows('ReliveCfg', { references: { id: 'MapCfg' } }, [{ id: den.map, ...atEntrance }])
