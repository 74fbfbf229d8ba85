import { stirring, stirs } from '../forging/godly'
import { rows } from '../rows'

export default rows(
  'BuffWordsCfg',
  { references: { id: 'BuffCfg' } },
  stirring.map(stone => ({ id: stone.state.id, name: stone.state.name, desc2: stirs(stone) })),
)
