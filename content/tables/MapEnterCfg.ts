// The maps to which a townsperson brings players.
import { rows } from '../rows'

export default rows('MapEnterCfg', { references: { id: 'NpcCfg', mapIds: 'MapCfg' } }, [
  { id: 'm1021002', mapIds: ['m3011'] },
  { id: 'm1011006', mapIds: ['m201'] },
])
