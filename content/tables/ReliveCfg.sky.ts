// How players revive in the sky tower (通天塔). The fight goes on meanwhile, so a quick return can still win it.
import { halls } from '../bosses/skyTower'
import { rows } from '../rows'
import { atEntrance } from './ReliveCfg'

export default rows(
  'ReliveCfg',
  { references: { id: 'MapCfg' } },
  halls.map(({ map }) => ({ id: map, ...atEntrance })),
)
