// Where players find or buy items that they lack (获取途径): potions and stones.
import type { Help } from '../../src/ui/tables'
import { potions } from '../drops'
import { ITEM } from '../items/ids'
import { rows } from '../rows'
import { atMonsters, wayToAnyMonster } from '../world/helps'

/** Help for an item; by default for players of all levels. */
export const help = (id: string, more: Partial<Help>): Help => ({
  id,
  showId: id,
  minLv: 1,
  maxLv: 999,
  ...more,
})

export default rows('HelpCfg', { references: { showId: 'ItemCfg', shopId: 'ShopCfg' } }, [
  ...potions.map(({ id, shopId }) => help(id, { shopId, ...atMonsters(id) })),
  help(ITEM.manaPotion, { shopId: '2', getWay1: wayToAnyMonster }),
  help(ITEM.homeStone, { shopId: '3' }),
  help(ITEM.teleportStone, { shopId: '4' }),
  help(ITEM.revivalPearl, { shopId: '5' }),
])
