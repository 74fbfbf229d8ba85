import { things } from '../godly'
import { rows } from '../rows'

const help = (showId: string, shopId: string) => ({ id: showId, showId, shopId, minLv: 71, maxLv: 999 })

export default rows('HelpCfg', { points: { showId: 'ItemCfg', shopId: 'ShopCfg' } }, [
  help(things.appraisal.id, 'god1'),
  help(things.release.id, 'god2'),
])
