// Where players find the items that unlock skins of wings, fabao and partners, clothes and pets.
import { skins as partners } from '../character/partners'
import { fashions, pets } from '../character/wardrobe'
import { kinds } from '../character/wings/kinds'
import { rows } from '../rows'
import { atBoss, groundsWhereBossDrops } from '../world/helps'
import { help } from './HelpCfg'
import shop from './ShopCfg.wardrobe'

const shopIds = new Map(shop.entries.map(([id, { itemId }]) => [itemId, id]))

export default rows('HelpCfg', { references: { showId: 'ItemCfg', shopId: 'ShopCfg' } }, [
  ...[...kinds.flatMap(({ skins }) => skins), ...partners].map(({ item }) =>
    help(item, { desc: '首领身上偶有所得。', ...atBoss(groundsWhereBossDrops(item)[0]) }),
  ),
  ...[...fashions, ...pets].map(({ item, how }) => {
    const shopId = shopIds.get(item)
    if (shopId) return help(item, { desc: '', shopId })
    return help(item, { desc: `${how}。`, ...atBoss(groundsWhereBossDrops(item)[0]) })
  }),
])
