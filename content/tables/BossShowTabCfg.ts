// The two groups of palaces of the trigrams (天罡BOSS), as tabs of their page.
import type { Row } from '../../src/config/tables'
import { palaceGroups } from '../bosses/dens'
import { rows } from '../rows'

export default rows(
  'BossShowTabCfg',
  palaceGroups.map(
    ({ kind, name, from }): Row<'BossShowTabCfg'> => ({
      id: String(kind),
      subType: kind,
      subName: name,
      ...(from && { checkShowjzboss: [0, from] }),
    }),
  ),
)
