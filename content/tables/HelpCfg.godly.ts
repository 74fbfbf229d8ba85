// Where players find the materials and gems of divine gear (神装).
import type { Help } from '../../src/ui/tables'
import { allStones, materials } from '../forging/godly'
import { rows } from '../rows'
import { systems } from '../systems'
import { atBoss, groundsWhereBossDrops } from '../world/helps'

const minLv = systems.so_shenzhuang1.opens
const help = (showId: string, more: Partial<Help>): Help => ({
  id: showId,
  showId,
  minLv,
  maxLv: 999,
  ...more,
})

const { appraisal, release, ...found } = materials

export default rows('HelpCfg', { references: { showId: 'ItemCfg', shopId: 'ShopCfg' } }, [
  help(appraisal.id, { shopId: 'god1' }),
  help(release.id, { shopId: 'god2' }),
  ...[...Object.values(found), ...allStones].map(({ id }) =>
    help(id, { desc: '首领身上偶有所得。', ...atBoss(groundsWhereBossDrops(id)[0]) }),
  ),
])
