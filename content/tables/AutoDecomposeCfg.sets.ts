// The kinds of set pieces that players can have salvaged automatically (自动分解).
import { kinds, OTHERS } from '../forging/salvage'
import { rows } from '../rows'

export default rows('AutoDecomposeCfg', { key: ['autoType'] }, [
  { autoType: OTHERS, autoTypeName: '套装' },
  ...kinds.map(({ autoType, name }) => ({ autoType, autoTypeName: name })),
])
