import { rows } from '../rows'

export default rows('RecycleTypeCfg', { key: ['recyleType'] }, [
  { recyleType: 6, typeName: '套装', sortIndex: 6 },
])
