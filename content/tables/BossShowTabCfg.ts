// The two groups of palaces of the trigrams (天罡BOSS), as tabs of their page.
import { palaceGroups } from '../bosses/dens'
import { rows } from '../rows'

export default rows(
  'BossShowTabCfg',
  palaceGroups.map(({ kind, name, from }) => ({
    id: String(kind),
    subType: kind,
    subName: name,
    ...(from && { checkShowjzboss: [0, from] }),
  })),
)
