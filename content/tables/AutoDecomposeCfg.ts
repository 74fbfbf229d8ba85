// The kinds of equipment that players can have salvaged automatically (自动分解).
import { rows } from '../rows'

export default rows('AutoDecomposeCfg', { key: ['autoType'] }, [
  { autoType: 1, autoTypeName: '普通武器衣服' },
  { autoType: 2, autoTypeName: '普通首饰护具' },
  { autoType: 3, autoTypeName: '精炼装备' },
  { autoType: 4, autoTypeName: '首领装备' },
])
