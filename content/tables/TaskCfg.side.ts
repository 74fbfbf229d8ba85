import { rows } from '../rows'
import { tales } from '../story/side'
import { tale } from '../story/tell'
import { mainLine } from './TaskCfg.main'

export default rows(
  'TaskCfg',
  { references: { relayNpcId: 'NpcCfg', after: 'TaskCfg' } },
  tales.flatMap(one => tale(one, mainLine)),
)
