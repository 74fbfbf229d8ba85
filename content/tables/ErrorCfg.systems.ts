// The texts that say at which level a feature opens.
import { rows } from '../rows'
import { type SystemId, systems } from '../systems'
import features from './SysOpenCfg'

export default rows(
  'ErrorCfg',
  features.entries.map(([id, { name }]) => ({
    id: `e_${id}`,
    value: `${systems[id as SystemId].opens}级开启${name}`,
  })),
)
