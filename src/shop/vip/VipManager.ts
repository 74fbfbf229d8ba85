import type { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { DataAPI } from '../../core/DataAPI'
import { GameAPI } from '../../core/GameAPI'
import { rows } from '../../core/rowQueries'
import type { Right } from '../../needs/vipManager'
import type { VipRow } from '../../world/tables'
import { bestOf, levelAttributes, type Membership, MembershipType } from './rights'

/** The player's memberships and rights, by his present attributes. */
export class VipManager {
  static attribute(att: ATT): number {
    return GameAPI.numberOf(att)
  }
  /** The player's level in a membership. */
  static levelOn(track: Membership): number {
    return VipManager.attribute(levelAttributes[track])
  }

  /** The best value of a right over all memberships; false if the player doesn't have it. */
  static checkPermission(right: Right): boolean | number | string {
    return bestOf(rows('VipCfg'), VipManager.levelOn, right) ?? false
  }
  /** The name of the lowest level that has the right. */
  static getPermissionWithMinLv(right: Right): string {
    return rows('VipCfg').find(row => row[right])?.name ?? ''
  }

  /** The row of a level; `type` is a `MembershipType`. */
  static getVipData(level: number | string, type: number | string): VipRow | null {
    return DataAPI.getVipData(level, type) ?? null
  }
  /** The same row, by the name that other features use. */
  static getVipDataByType(level: number | string, type: number | string): VipRow | null {
    return VipManager.getVipData(level, type)
  }
  /** The highest level of a membership. */
  static getVipMaxLv(type: number = MembershipType.VIP): number {
    const all = DataManager.getDatas('VipCfg') ?? []
    return Math.max(0, ...all.filter(row => row.type === type).map(row => row.lv ?? 0))
  }
}
