// Where players find the materials and gems of divine gear (神装).
import { allStones, materials } from '../forging/godly'
import { rows } from '../rows'
import { systems } from '../systems'
import { atBoss, groundsWhereBossDrops } from '../world/helps'
import { help } from './HelpCfg'

const minLv = systems.so_shenzhuang1.opens

const { appraisal, release, ...found } = materials

export default rows('HelpCfg', { references: { showId: 'ItemCfg', shopId: 'ShopCfg' } }, [
  help(appraisal.id, { minLv, shopId: 'god1' }),
  help(release.id, { minLv, shopId: 'god2' }),
  ...[...Object.values(found), ...allStones].map(({ id }) =>
    help(id, { minLv, desc: '首领身上偶有所得。', ...atBoss(groundsWhereBossDrops(id)[0]) }),
  ),
])
