// Where players find the items that unlock skins of wings, fabao and partners, clothes and pets.
import type { Help } from '../../src/ui/tables'
import { skins as partners } from '../character/partners'
import { fashions, pets } from '../character/wardrobe'
import { kinds } from '../character/wings/kinds'
import { rows } from '../rows'
import { atBoss, groundsWhereBossDrops } from '../world/helps'
import shop from './ShopCfg.wardrobe'

const help = (id: string, desc: string, more: Partial<Help> = {}): Help => ({
  id,
  showId: id,
  minLv: 1,
  maxLv: 999,
  desc,
  ...more,
})
const shopIds = new Map(shop.entries.map(([id, { itemId }]) => [itemId, id]))

export default rows('HelpCfg', { references: { showId: 'ItemCfg', shopId: 'ShopCfg' } }, [
  ...[...kinds.flatMap(({ skins }) => skins), ...partners].map(({ item }) =>
    help(item, '首领身上偶有所得。', atBoss(groundsWhereBossDrops(item)[0])),
  ),
  ...[...fashions, ...pets].map(({ item, how }) => {
    const shopId = shopIds.get(item)
    if (shopId) return help(item, '', { shopId })
    return help(item, `${how}。`, atBoss(groundsWhereBossDrops(item)[0]))
  }),
])
