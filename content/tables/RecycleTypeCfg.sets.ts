// The kinds of set pieces in the recycling window (回收).
import { rows } from '../rows'

export default rows('RecycleTypeCfg', { key: ['recyleType'] }, [
  { recyleType: 6, typeName: '套装', sortIndex: 6 },
  { recyleType: 7, typeName: '生肖', sortIndex: 7 },
  { recyleType: 8, typeName: '神魔装备', sortIndex: 8 },
])
