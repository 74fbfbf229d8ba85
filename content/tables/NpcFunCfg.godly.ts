// The windows of the workshops for divine gear (神装工坊).
import { workshops } from '../forging/godly'
import { rows } from '../rows'

export default rows(
  'NpcFunCfg',
  workshops.map(({ system }) => ({ id: `f_${system}`, openName: [system, ''] })),
)
