import { rows } from '../rows'
import { kinds, OTHERS } from '../salvage'

export default rows('AutoDecomposeCfg', { key: ['autoType'] }, [
  { autoType: OTHERS, autoTypeName: '套装' },
  ...kinds.map(({ autoType, name }) => ({ autoType, autoTypeName: name })),
])
