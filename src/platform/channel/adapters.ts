import { ATT } from '../../config/ATT'
import { SDK_COMMIT_USERINFO_NODE } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { MyLog } from '../../core/MyLog'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { simulatePayment } from './cashier'
import {
  orderValues,
  pick,
  playerRecord,
  type RechargeRow,
  reportValues,
  text,
  type Value,
  type Values,
} from './channelValues'
import { hasSwitch } from './editions'
import { type NativeCommand, NativeManager } from './NativeManager'
import { Pfconst } from './Pfconst'
import { PfUtils } from './PfUtils'

// The channel adapters: each channel through which the game is published has its own kit for login, payment and
// statistics, with its own selection of fields.
/** The moments that channels can want to be reported, such as a new character or a new level. */
const Moment = SDK_COMMIT_USERINFO_NODE

export type LoginRecord = Record<string, unknown>

/** A channel, as the rest of the client uses it. */
export interface Platform {
  /** Signs in with the login record of the channel's kit, or with the stored account of a test edition. */
  login(record?: LoginRecord | string | null): void
  pay(orderId: string, giftId: number, row: RechargeRow): void
  /** Reports that the player has reached a moment, if the channel wants to know it. */
  reportData?(moment: SDK_COMMIT_USERINFO_NODE, extra?: unknown): void
  /** Signs in at the kit once more, with the account data from the login service. */
  sdkAgainAuth?(): void
}

/** The fields of a kit's login record, and the fields of `Pfconst` to which they are copied. */
const loginTargets = {
  account: 'accountId',
  token: 'token',
  channel: 'channel',
  isRealName: 'isRealName',
  age: 'age',
  sign: 'sign',
  showQuitUI: 'showQuitUI',
  ext_info: 'ext_info',
  appId: 'appId',
  time: 'time',
  gameid: 'gameId',
  clientPid: 'clientPid',
  channel_userid: 'channel_userid',
  openkey: 'openkey',
  openid: 'openid',
  platform: 'platform',
} as const

/** A channel whose kit is in the phone shell. Subclasses list the fields of its messages, in their order. */
abstract class SdkPlatform implements Platform {
  protected abstract readonly loginFields: string
  protected abstract readonly payFields: string
  protected abstract readonly reportFields: string
  /** The channel's number for each moment that it wants to be reported. Others aren't reported. */
  protected abstract readonly moments: Partial<Record<SDK_COMMIT_USERINFO_NODE, number>>

  protected payValues(orderId: string, row: RechargeRow): Values {
    return orderValues(orderId, row)
  }
  protected reportValues(): Values {
    return reportValues()
  }
  /** Whether the values are complete enough for a report. */
  protected mayReport(_values: Values): boolean {
    return true
  }

  login(record?: LoginRecord | string | null): void {
    // ignores the stored account of a test login, which is a text
    if (!record || typeof record !== 'object') return
    for (const field of this.loginFields.split(' ') as (keyof typeof loginTargets)[])
      Pfconst[loginTargets[field]] = text(record[field])
    EventUtils.instance.emit(EventType.SDKLOGIN_SUCCESS)
  }

  pay(orderId: string, giftId: number, row: RechargeRow): void {
    MyLog.log('pay', orderId, giftId, row.id)
    this.send({ func: 'pay', ...pick(this.payValues(orderId, row), this.payFields) })
  }

  reportData(moment: SDK_COMMIT_USERINFO_NODE): void {
    const subType = this.moments[moment]
    if (subType === undefined) return
    const values = this.reportValues()
    if (this.mayReport(values))
      this.send({ subType, func: 'commitUserInfo', ...pick(values, this.reportFields) })
  }

  protected send(command: NativeCommand): void {
    NativeManager.getInstance().exec(command)
  }
}

/** The moments that several channels want to be reported, with their numbers for them. */
const threeMoments = { [Moment.CREATE_ROLE_SUCC]: 3, [Moment.ENTER_GAME]: 4, [Moment.ROLE_LEVEL_UP]: 5 }
const fiveMoments = { [Moment.SERVER_VIEW]: 1, [Moment.CREATE_ROLE_BEFOR]: 2, ...threeMoments }
/** The fields that several kits share. */
const kitLogin = 'account token channel isRealName age ext_info'
const kitPay =
  'goodsName desc price zoneName zoneId roleName roleId roleLevel orderId extra vipLv gift_id count payUrl'

export class CommonPlatform extends SdkPlatform {
  protected readonly loginFields =
    'account token channel isRealName age ext_info appId time gameid clientPid channel_userid openkey openid platform'
  protected readonly payFields =
    'goodsName desc goodsId roleName roleLevel gift_id count payUrl orderId zoneId zoneName price roleId extra ' +
    'balance zsLv sex guildName vipLv totalRecharge openSerTime createTime jobName power'
  protected readonly reportFields =
    'zsLv sex guildName vipLv totalRecharge balance openSerTime createTime jobName roleName roleId roleLevel power ' +
    'zoneId zoneName'
  protected readonly moments = threeMoments

  /** The number of the server, which this kit gets as a text. */
  #zoneId(): string {
    return hasSwitch('noZoneId', Pfconst.pid) ? '' : String(Pfconst.svrIndex)
  }
  protected override payValues(orderId: string, row: RechargeRow): Values {
    const values = super.payValues(orderId, row)
    // this kit gets an empty text in place of a power of 0
    return { ...values, zoneId: this.#zoneId(), power: values.power || '' }
  }
  protected override reportValues(): Values {
    const values = super.reportValues()
    return {
      ...values,
      zoneId: this.#zoneId(),
      // before the player enters the world, the creation time isn't known
      createTime: values.createTime || ServerTimeUtils.getSvrTime(),
      power: values.power || (hasSwitch('powerOne', Pfconst.pid) ? '1' : ''),
    }
  }
}

export class OstrelPlatform extends SdkPlatform {
  protected readonly loginFields = kitLogin
  protected readonly payFields = kitPay
  protected readonly reportFields: string =
    'zoneId zoneName roleName roleId roleLevel zsLv power sex guildName vipLv totalRecharge balance openSerTime ' +
    'createTime jobName'
  protected readonly moments: Partial<Record<SDK_COMMIT_USERINFO_NODE, number>> = threeMoments

  protected override payValues(orderId: string, row: RechargeRow): Values {
    const values = super.payValues(orderId, row)
    // before the player enters the world his level of VIP isn't known
    return playerRecord() ? values : { ...values, vipLv: '' }
  }
}

export class PellinPlatform extends OstrelPlatform {
  protected override readonly reportFields =
    'zoneId zoneName roleName roleId roleLevel guildName vipLv totalRecharge balance openSerTime createTime job'
  protected override readonly moments = fiveMoments

  sdkAgainAuth(): void {
    const auth = Pfconst.againAuthData
    if (!auth) return
    const { access_token, user_id, user_name } = auth
    this.send({ func: 'againAuth', access_token, user_id, user_name })
  }

  // ---- further commands of the kit, which the game doesn't use yet ----

  delAccount(): void {
    if (!Pfconst.againAuthData) return
    this.send({ func: 'delAccount', ...pick(reportValues(), 'zoneId zoneName roleName roleId createTime') })
  }

  moneyChange(moment: SDK_COMMIT_USERINFO_NODE, change: Record<string, Value | undefined> = {}): void {
    if (moment < Moment.MONEY_CHANGE_RECHARGE || moment > Moment.MONEY_CHANGE_OTHER) return
    this.send({
      // the kit counts the kinds of changes from 1
      subType: moment - Moment.MONEY_CHANGE_RECHARGE + 1,
      func: 'moneyChange',
      ...pick({ ...reportValues(), roleName: GameAPI.selfName || '' }, 'zoneId zoneName roleName roleId'),
      changeNum: change.changeNum ?? 0,
      totalNum: change.totalNum ?? 0,
      propNum: change.propNum ?? 0,
      propCount: change.propCount ?? 1,
      propDesc: change.propDesc ?? '',
      buyTime: String(ServerTimeUtils.svrCurTime / 1000),
    })
  }

  checkSDKVip(): void {
    this.send({ func: 'checkSDKVip' })
  }

  showVipWindow(): void {
    this.send({ func: 'showVipWindow' })
  }
}

/** Base class for two channels that want the guild's id, and the character's creation time in seconds. */
abstract class GuildPlatform extends SdkPlatform {
  protected readonly loginFields = 'account token isRealName age'
  protected readonly moments = fiveMoments

  protected guild(): Values {
    const known = playerRecord() !== undefined
    return {
      guildId: known ? text(GameAPI.getPlayerValue(ATT.net_guild_id)) : '',
      guildName: known ? text(GameAPI.getPlayerValue(ATT.net_guild_name)) : '无帮派',
    }
  }
  protected override payValues(orderId: string, row: RechargeRow): Values {
    return { ...super.payValues(orderId, row), ...this.guild() }
  }
  protected override reportValues(): Values {
    const values = super.reportValues()
    return { ...values, ...this.guild(), createTime: Number(values.createTime) / 1000 }
  }
}

export class DrovanPlatform extends GuildPlatform {
  protected readonly payFields =
    'price goodsName desc gift_id count extra zoneId zoneName roleId roleName roleLevel balance vipLv guildId guildName'
  protected readonly reportFields =
    'zoneId zoneName roleId roleName roleLevel createTime balance vipLv zsLv power guildId guildName jobName'

  protected override payValues(orderId: string, row: RechargeRow): Values {
    // a number, where other kits get a text
    return { ...super.payValues(orderId, row), count: 1 }
  }
  protected override mayReport(values: Values): boolean {
    return values.roleId !== ''
  }
}

export class SardoPlatform extends GuildPlatform {
  protected readonly payFields = 'extra gift_id goodsName count desc price zoneName zoneId roleName roleId'
  protected readonly reportFields =
    'roleId roleName roleLevel zoneId zoneName balance createTime guildId guildName vipLv power zsLv jobName'

  protected override reportValues(): Values {
    const values = super.reportValues()
    return { ...values, balance: String(values.balance), createTime: String(values.createTime) }
  }
  protected override mayReport(values: Values): boolean {
    return values.roleId !== '' && values.roleLevel !== ''
  }
}

export class LianYunPlatform extends SdkPlatform {
  protected readonly loginFields = 'account token channel isRealName age showQuitUI sign'
  protected readonly payFields =
    'goodsName desc price zoneName zoneId roleName roleId roleLevel orderId extra'
  protected readonly reportFields = 'zoneId zoneName roleName roleId roleLevel power guildId'
  /** This channel doesn't distinguish the moments. */
  protected readonly moments = { [Moment.ROLE_LEVEL_UP]: 0, [Moment.START_GAME]: 0 }

  protected override payValues(orderId: string, row: RechargeRow): Values {
    const values = super.payValues(orderId, row)
    return hasSwitch('extraHash', Pfconst.pid)
      ? { ...values, extra: String(values.extra).replace(',', '#') }
      : values
  }
  protected override reportValues(): Values {
    const values = super.reportValues()
    // the kit wants the field for the guild, but always empty
    return { ...values, roleId: text(values.roleId), roleLevel: text(values.roleLevel), guildId: '' }
  }
}

export class TemmerPlatform extends SdkPlatform {
  protected readonly loginFields = kitLogin
  protected readonly payFields = 'orderId zoneId zoneName price roleId roleName extra'
  protected readonly reportFields = 'roleName roleId roleLevel power zoneId zoneName'
  /** This channel has the same number for entering the game and for a new level. */
  protected readonly moments = {
    [Moment.CREATE_ROLE_SUCC]: 3,
    [Moment.ENTER_GAME]: 5,
    [Moment.ROLE_LEVEL_UP]: 5,
  }
}

/** For test editions: signs in with the account that was typed, or with the last one. */
export class TestPlatform implements Platform {
  constructor() {
    Pfconst.accountId = PfUtils.accountId
  }
  login(): void {
    if (!Pfconst.accountId) return
    PfUtils.accountId = Pfconst.accountId
    EventUtils.instance.emit(EventType.SDKLOGIN_SUCCESS)
  }
  pay(orderId: string, _giftId: number, row: RechargeRow): void {
    simulatePayment(orderId, row)
  }
}

/** For editions that no channel list names. */
export class DebugPlatform extends TestPlatform {}
