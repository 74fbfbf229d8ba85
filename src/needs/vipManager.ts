// Calls that the room `shop` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** What members may do, or have more of than others. Each is a column of `VipCfg`. */
export type Right =
  | 'Recycle'
  | 'Storage'
  | 'AutoUseExp'
  | 'AutoDecompose'
  | 'AutoRecycle'
  | 'AllMapHangUp'
  /** The pet fetches many things at once. */
  | 'Petshiquaoe'
  /** The maps that a soul ring opens, as a text. */
  | 'hunHuanMapDesc'
  /** By how much hats and shields yield more when they are taken apart. */
  | 'decomposeAdd'
  /** More hours of hunting in one's absence that one can claim each day, and percent more that it brings. */
  | 'hangUpHours'
  | 'hangUpGain'
  /** Percent more of what the city pays each day, and of the coins that one picks up. */
  | 'wage'
  | 'moreCoins'
  /** The same of a soul ring, which comes on top. */
  | 'ringCoins'
  /** Percent more that monsters teach, and of what begins a new life. */
  | 'moreExp'
  | 'moreLives'
  /** More gifts a day. */
  | 'donations'

export const vipManager = need('shop', {
  /** The best that the player's memberships say about a right: true, a number or a text; false without it. */
  checkPermission: (_right: Right): boolean | number | string => false,
  /** The highest VIP level. */
  getVipMaxLv: (): number => 0,
  /** The name of the lowest VIP level that has the right. */
  getPermissionWithMinLv: (_right: Right): string => '',
})
