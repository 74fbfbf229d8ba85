// The buttons at the top that stay visible when their row is folded: three of each row.
import { rows } from '../rows'
import games from './SysOpenCfg.games'

const always = (ids: readonly string[]) => ids.map((id, i) => ({ id, index: i + 1, minLv: 1, maxLv: 9999 }))

export default rows('SysStayCfg', { references: { id: 'SysOpenCfg' } }, [
  // running activities come first, so that nobody misses them
  ...games.entries.map(([id]) => ({ id, index: 0, minLv: 1, maxLv: 9999 })),
  ...always(['so_huodongdating', 'so_xuanshangBOSS', 'so_bayedating']),
  ...always(['so_kfhuodong', 'so_tequan', 'so_firstrecharge_new']),
])
