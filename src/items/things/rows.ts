// What the design tables say about an item.
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'
import { equipModel } from '../../core/looks'
import { MyLog } from '../../core/MyLog'
import type { EquipRow, ItemRow } from '../tables'
import { ItemType } from './ItemConst'
import { isDusty } from './pairs'
import { suited } from './suited'

export type Id = string | number

/** Rewards and costs mark the unbound form of an item by a leading "_"; others are what suits the player. */
export const bare = (id: Id | null | undefined): string =>
  suited(String(id ?? '').replace(/^_/, ''), GameAPI.me.level)

/** Ids of items begin with a digit or "I", those of equipment with other letters. */
export function isEquipment(id: Id | null | undefined): boolean {
  return /^[^\dI]/.test(bare(id))
}

export const getEquipConfigById = (id: Id): EquipRow | undefined => DataManager.getData('EquipCfg', bare(id))

export function getItemConfigById(id: Id): ItemRow | undefined {
  const row = DataManager.getData('ItemCfg', bare(id))
  if (!row) MyLog.log('没有此物品', id)
  return row
}

export function getCfgById(id: Id | null | undefined): ItemRow | EquipRow | undefined {
  if (!bare(id)) return undefined
  return DataManager.getData(isEquipment(id) ? 'EquipCfg' : 'ItemCfg', bare(id))
}
/** For callers that work with items, whose rows have more columns. */
export const itemRow = (id: Id): ItemRow | undefined =>
  isEquipment(id) ? undefined : DataManager.getData('ItemCfg', bare(id))

export function getItemConfigByIdAndType(id: Id, type = ItemType.Item): ItemRow | EquipRow | undefined {
  if (type === ItemType.Item) return DataManager.getData('ItemCfg', id)
  return type === ItemType.Equip ? DataManager.getData('EquipCfg', id) : undefined
}

// ---- texts with a part for each job ----

export function getValyeByJob(text: string, separator = '#', job = GameAPI.me.job): string {
  return text.includes(separator) ? (text.split(separator)[job] ?? '') : text
}
/** Ids for the player's job: "a,b#c,d#e,f", or "a,b" for all. */
export const getItemsByStr = (text: string): string[] => getValyeByJob(text).split(',')

export function getItemName(id: Id): string {
  const row = getCfgById(id)
  return row ? getValyeByJob(row.name, ',') : 'id'
}

// ---- pictures ----

export function getItemIcon(id: Id): string {
  const row = getCfgById(id)
  const name = row ? `${isEquipment(id) ? 'equipicon' : 'itemicon'}/${row.iconId}` : 'itemicon/defaultitem'
  return RemoveLoadUtils.getImgUrl(name, '.png')
}

/** The effect that stands for the icon, 0 for none. */
export function getItemConfigEffecyById(id: Id): number {
  const effect = getCfgById(id)?.iconEffect ?? 0
  if (typeof effect === 'number') return effect
  const { job, gender } = GameAPI.me
  return effect[effect.length > 1 ? job * 2 + gender : 0] ?? 0
}

export const getResId = (id: Id, gender?: number, job?: number): number => equipModel(bare(id), job, gender)

// ---- kinds ----

export function isXingXiuWeijianding(id: Id): boolean {
  const row = isEquipment(id) ? getEquipConfigById(id) : undefined
  return row !== undefined && isDusty(row)
}

/** They take no place in the bag. */
export const isVirtualItem = (row: { readonly type2?: number } | undefined): boolean =>
  [2800, 2801, 4000].includes(Number(row?.type2))

/** Experience pills, which may be used by themselves. */
export const isAutoUseDan = (typeTwo: number | undefined): boolean =>
  [2800, 2801, 2906, 4000, 4004, 4005, 4007].includes(Number(typeTwo))

/** A red packet that counts as a recharge. */
export const checkIsRechargeRedBag = (id: Id): boolean => itemRow(id)?.useAttr?.[0] === 'M_BindRecharge'

/** A look that the player has already; nothing for items that give none. */
export function checkIsHaveTitle(id: Id): boolean | undefined {
  const { useAttr, useAttrPars = [] } = itemRow(id) ?? {}
  const look = useAttrPars[0] ?? ''
  if (useAttr?.[0] === 'M_AddTitle') return GameAPI.me.getTitle(look) !== undefined
  if (useAttr?.[0] === 'M_AddFashion') return GameAPI.me.getFashion(look) !== undefined
  return undefined
}
