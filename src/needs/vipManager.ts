import { need } from '../engine/needs'

type Right =
  | 'Recycle'
  | 'Storage'
  | 'AutoUseExp'
  | 'AutoDecompose'
  | 'decomposeAdd'
  | 'AutoRecycle'
  | 'AllMapHangUp'
  | 'Petshiquaoe'
  | 'hunHuanMapDesc'

export const vipManager = need('shop', {
  /** Whether the player's VIP level has the right; for the maps that a soul ring opens, their text. */
  checkPermission: (_right: Right): boolean | string => false,
  /** The highest VIP level. */
  getVipMaxLv: (): number => 0,
  /** The name of the lowest VIP level that has the right. */
  getPermissionWithMinLv: (_right: Right): string => '',
})
