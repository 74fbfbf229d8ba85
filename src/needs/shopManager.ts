// Calls that the room `shop` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'
import type { ShopGoods } from '../ui/tables'

export const shopManager = need('shop', {
  /** The row that sells the item. */
  getShopCfgByItemId: (_itemId: string): ShopGoods | undefined => undefined,
  /** Why the player can't buy it; empty if he can. */
  obstacle: (_goods: ShopGoods): string => '',
  /** Buys one without a window; `done` hears of success alone. */
  quickBuy: (_itemId: string, _done: () => void): void => {},
})
