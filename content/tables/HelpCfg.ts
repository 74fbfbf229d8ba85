import type { Help } from '../../src/ui/tables'
import { potions } from '../drops'
import { ITEM } from '../items/ids'
import { rows } from '../rows'
import { everywhere, toFinds } from '../world/helps'

/** Where to get it, for everybody. */
const help = (showId: string, shopId: string, more: Partial<Help> = {}): Help => ({
  id: showId,
  showId,
  shopId,
  minLv: 1,
  maxLv: 999,
  ...more,
})

export default rows('HelpCfg', { references: { showId: 'ItemCfg', shopId: 'ShopCfg' } }, [
  ...potions.map(({ id, shopId }) => help(id, shopId, toFinds(id))),
  help('290101', '2', { getWay1: everywhere }),
  help('290201', '3'),
  help('290302', '4'),
  help(ITEM.revivalPearl, '5'),
])
