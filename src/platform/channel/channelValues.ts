import { ATT } from '../../config/ATT'
import { VOCATION_STR } from '../../config/constants'
import { ConfigAPI } from '../../core/ConfigAPI'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { familyManager } from '../../needs/familyManager'
import { rechargeManager } from '../../needs/rechargeManager'
import { Pfconst } from './Pfconst'

// The values about the player and his orders that channels receive.
export type Value = string | number
export type Values = Record<string, Value>
export type RechargeRow = { id: number | string; name: string; desc: string }

/** A value as a text; empty if it is missing. */
export const text = (value: unknown): string => String(value ?? '')

/**
 * The player's data. It exists from the login on, but has no id until he enters the world: then this is `undefined`.
 */
export const playerRecord = () => (GameAPI.selfData?.id ? GameAPI.selfData : undefined)

/** The current values for payments and reports. */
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

/** The values for a payment: those of the player and of the order. */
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

/**
 * The values for a report. Before the player enters the world, they describe the character that he has created or
 * chosen.
 */
export function reportValues(): Values {
  const values = currentValues()
  const newRole = values.roleId ? undefined : Pfconst.newRole
  return {
    ...values,
    ...(newRole && { ...newRole, jobName: VOCATION_STR[newRole.job] ?? '', roleLevel: 1 }),
    zoneId: String(Pfconst.svrIndex),
    roleName: values.roleName || Pfconst.roleName || '',
    roleId: values.roleId || ConfigAPI.roleId || '',
  }
}

/** Some of the values, in the given order. */
export const pick = (values: Values, fields: string): Values =>
  Object.fromEntries(fields.split(' ').map(field => [field, values[field] ?? '']))
