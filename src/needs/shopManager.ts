// Calls that the room `shop` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'
import type { ShopGoods } from '../ui/tables'

/** The shop. */
export const shopManager = need('shop', {
  /** The row that sells an item. */
  getShopCfgByItemId: (_itemId: string): ShopGoods | undefined => undefined,
  /** The reason why the player can't buy something; empty if he can. */
  obstacle: (_goods: ShopGoods): string => '',
  /** Buys one item without a window; `_done` is only called after a success. */
  quickBuy: (_itemId: string, _done: () => void): void => {},
})
