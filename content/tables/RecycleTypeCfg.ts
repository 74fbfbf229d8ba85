// The kinds of equipment in the recycling window (回收). These kinds are selected by default.
import { rows } from '../rows'

export default rows('RecycleTypeCfg', { key: ['recyleType'] }, [
  { recyleType: 1, typeName: '普通装备', sortIndex: 1 },
  { recyleType: 2, typeName: '精炼装备', sortIndex: 2 },
  { recyleType: 4, typeName: '首领装备', sortIndex: 4 },
])
