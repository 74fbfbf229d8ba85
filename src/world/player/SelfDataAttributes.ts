import { ATT } from '../../config/ATT'
import { CritterData } from '../figures/CritterData'

/** The player's attributes, and values that are derived from them. */
export class SelfDataAttributes {
  id = ''
  /** The attributes, shared with the player's figure on the map. */
  readonly critterData = new CritterData()

  getNetValue<T = unknown>(att: ATT): T | undefined {
    return this.critterData.getValue<T>(att)
  }
  getNetNumber(att: ATT): number {
    return this.critterData.getNumber(att)
  }
  getNetString(att: ATT): string {
    return this.critterData.getString(att)
  }
  getNetBoolen(att: ATT): boolean {
    return this.critterData.getBoolen(att)
  }

  /** The id of the player's team; empty if he has none. */
  get teamId(): string {
    return this.getNetString(ATT.net_teamid)
  }
  get isTeamLead(): boolean {
    // the attribute is 0 for the leader, 1 for the other members
    return this.teamId !== '' && this.getNetNumber(ATT.team_lead) === 0
  }
  get hasGuild(): boolean {
    return this.getNetString(ATT.net_guild_id) !== ''
  }

  /** Honour (荣誉): the same number as the field `honour`. */
  get rongyu(): number {
    return this.getNetNumber(ATT.attr_rongyubi)
  }
  /** All payments so far, in cents. */
  get rechargeRmb(): number {
    return this.getNetNumber(ATT.attr_ZRMB)
  }
  /** The payments of today, in cents. */
  get todayRecharge(): number {
    return this.getNetNumber(ATT.attr_todayrecharge_rmb)
  }
  /** The payments of today with real money, in cents. */
  get todayRealRecharge(): number {
    return this.getNetNumber(ATT.attr_todayrecharge_real_rmb)
  }
}
