// Calls that the room `shop` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** Rights of members. Each is a column of `VipCfg`. */
export type Right =
  | 'Recycle'
  | 'Storage'
  | 'AutoUseExp'
  | 'AutoDecompose'
  | 'AutoRecycle'
  /** Automatic fighting may use the whole map. */
  | 'AllMapHangUp'
  /** The pet fetches several items at once. */
  | 'Petshiquaoe'
  /** A text with the maps that a soul ring opens. */
  | 'hunHuanMapDesc'
  /** The factor for the materials from taking apart hats and shields. */
  | 'decomposeAdd'
  /** Additional hours of offline hunting that can be claimed per day, and percent more for them. */
  | 'hangUpHours'
  | 'hangUpGain'
  /** Percent more of the city's daily wage, and of coins from the ground. */
  | 'wage'
  | 'moreCoins'
  /** Additional percent of coins by a soul ring. */
  | 'ringCoins'
  /** Percent more experience from monsters, and more of the points for rebirths. */
  | 'moreExp'
  | 'moreLives'
  /** Additional donations per day. */
  | 'donations'

/** Memberships and their rights. */
export const vipManager = need('shop', {
  /** The best value of a right among the player's memberships: true, a number or a text; false without the right. */
  checkPermission: (_right: Right): boolean | number | string => false,
  /** The highest VIP level. */
  getVipMaxLv: (): number => 0,
  /** The name of the lowest VIP level with a right. */
  getPermissionWithMinLv: (_right: Right): string => '',
})
