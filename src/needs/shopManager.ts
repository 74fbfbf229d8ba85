import { need } from '../engine/needs'

export const shopManager = need('shop', {
  /** What may still be bought: by the player today, by all, and ever. */
  setShopData: (_shopId: string, _person: number, _server: number, _life: number, _tell: boolean): void => {},
})
