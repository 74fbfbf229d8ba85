import { rings } from '../bosses/dens'
import { rows } from '../rows'

export default rows(
  'BossShowTabCfg',
  rings.map(({ kind, name, from }) => ({
    id: String(kind),
    subType: kind,
    subName: name,
    ...(from && { checkShowjzboss: [0, from] }),
  })),
)
