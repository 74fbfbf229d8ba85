import { ATT } from '../../config/ATT'
import { VOCATION_STR } from '../../config/constants'
import { ConfigAPI } from '../../core/ConfigAPI'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { familyManager } from '../../needs/familyManager'
import { rechargeManager } from '../../needs/rechargeManager'
import { Pfconst } from './Pfconst'

export type Value = string | number
export type Values = Record<string, Value>
export type RechargeRow = { id: number | string; name: string; desc: string }

/** What a kit leaves out is the empty text. */
export const text = (value: unknown): string => String(value ?? '')

/** The player's record. From the login check on there is one, which stays blank until the world is entered. */
export const playerRecord = () => (GameAPI.selfData?.id ? GameAPI.selfData : undefined)

/** Every value that a pay command or a report may carry, read from the game as it is now. */
function currentValues(): Values {
  const me = playerRecord()
  const attribute = (id: ATT) => GameAPI.getPlayerValue(id)
  return {
    zoneId: Pfconst.svrIndex,
    zoneName: Pfconst.serverName || `${Pfconst.svrIndex}服`,
    roleName: GameAPI.selfName || '',
    roleId: me?.id ?? '',
    roleLevel: me?.level ?? '',
    balance: me?.gold ?? 0,
    vipLv: text(attribute(ATT.net_vip)) || '0',
    totalRecharge: Number(attribute(ATT.attr_ZRMB)) || 0,
    openSerTime: ServerTimeUtils.openServerTime || 0,
    createTime: ServerTimeUtils.createTime || 0,
    zsLv: me?.zsLevel ?? '',
    sex: me?.gender ?? '',
    guildName: familyManager.familyName(),
    jobName: me ? (VOCATION_STR[me.job] ?? '') : '',
    job: me?.job ?? 0,
    power: me ? Number(GameUtils.getJobAttack()) || 0 : '',
  }
}

/** An order's own values on top of the player's. */
export function orderValues(orderId: string, row: RechargeRow): Values {
  return {
    ...currentValues(),
    goodsName: row.name,
    desc: row.desc,
    goodsId: String(row.id),
    gift_id: String(row.id),
    count: '1',
    price: rechargeManager.getRealeRmb(row.id),
    payUrl: Pfconst.parseUrl(Pfconst.payUrl),
    orderId,
    extra: `${orderId},${GameAPI.me.serverId}`,
  }
}

/** Before the world login a report tells of the role that was made or chosen. */
export function reportValues(): Values {
  const values = currentValues()
  const made = values.roleId ? undefined : Pfconst.newRole
  return {
    ...values,
    ...(made && { ...made, jobName: VOCATION_STR[made.job] ?? '', roleLevel: 1 }),
    zoneId: String(Pfconst.svrIndex),
    roleName: values.roleName || Pfconst.roleName || '',
    roleId: values.roleId || ConfigAPI.roleId || '',
  }
}

/** Some of the values, in the order in which a channel wants them. */
export const pick = (values: Values, fields: string): Values =>
  Object.fromEntries(fields.split(' ').map(field => [field, values[field] ?? '']))
