import { rows } from '../rows'
import { type SystemId, systems } from '../systems'
import features from './SysOpenCfg'

// What it takes to open a feature.
export default rows(
  'ErrorCfg',
  features.entries.map(([id, { name }]) => ({
    id: `e_${id}`,
    value: `${systems[id as SystemId].opens}级开启${name}`,
  })),
)
