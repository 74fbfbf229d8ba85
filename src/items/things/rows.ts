// Queries for the design rows of items and equipment. `getCfgById` finds both; `itemRow` and `getEquipConfigById` find
// one kind only, with all its columns.
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'
import { equipModel } from '../../core/looks'
import { MyLog } from '../../core/MyLog'
import type { EquipRow, ItemRow } from '../tables'
import { ItemType } from './ItemConst'
import { isDusty } from './pairs'
import { fillTier } from './suited'

export type Id = string | number

/** The id of an item's row: without the leading "_" of unbound items, and with the player's tier in place of "*". */
export const rowIdOf = (id: Id | null | undefined): string =>
  fillTier(String(id ?? '').replace(/^_/, ''), GameAPI.me.level)

/** Ids of items begin with a digit or "I", those of equipment with other letters. */
export function isEquipment(id: Id | null | undefined): boolean {
  return /^[^\dI]/.test(rowIdOf(id))
}

export const getEquipConfigById = (id: Id): EquipRow | undefined =>
  DataManager.getData('EquipCfg', rowIdOf(id))

/**
 * The row of an item that should exist: a missing one is logged. Where the id may be that of equipment, use `itemRow`.
 */
export function getItemConfigById(id: Id): ItemRow | undefined {
  const row = DataManager.getData('ItemCfg', rowIdOf(id))
  if (!row) MyLog.log('没有此物品', id)
  return row
}

/** The row of an item or a piece of equipment. */
export function getCfgById(id: Id | null | undefined): ItemRow | EquipRow | undefined {
  if (!rowIdOf(id)) return undefined
  return DataManager.getData(isEquipment(id) ? 'EquipCfg' : 'ItemCfg', rowIdOf(id))
}
/** The row of an item; undefined for equipment. */
export const itemRow = (id: Id): ItemRow | undefined =>
  isEquipment(id) ? undefined : DataManager.getData('ItemCfg', rowIdOf(id))

/** The row by an exact id, without `rowIdOf`. */
export function getItemConfigByIdAndType(id: Id, type = ItemType.Item): ItemRow | EquipRow | undefined {
  if (type === ItemType.Item) return DataManager.getData('ItemCfg', id)
  return type === ItemType.Equip ? DataManager.getData('EquipCfg', id) : undefined
}

// ---- texts with a part for each profession ----

/** The part of a text for a profession; the whole text if it has only one part. */
export function getValyeByJob(text: string, separator = '#', job = GameAPI.me.job): string {
  return text.includes(separator) ? (text.split(separator)[job] ?? '') : text
}
/** The ids for the player's profession: "a,b#c,d#e,f", or "a,b" for all professions. */
export const getItemsByStr = (text: string): string[] => getValyeByJob(text).split(',')

/** The name for the player's profession; "id" for an unknown item. */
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

/** The effect that is shown in place of the icon; 0 for none. */
export function getItemConfigEffecyById(id: Id): number {
  const effect = getCfgById(id)?.iconEffect ?? 0
  if (typeof effect === 'number') return effect
  // one effect for all, or one for the men and one for the women of each profession
  const { job, gender } = GameAPI.me
  return effect[effect.length > 1 ? job * 2 + gender : 0] ?? 0
}

/** The model of a worn piece: the player's, or that for another gender and job. */
export const getResId = (id: Id, gender?: number, job?: number): number =>
  equipModel(rowIdOf(id), job, gender)

// ---- kinds ----

/** Whether the piece is a dusty star piece (星宿): the player has to appraise it to see what it is. */
export function isXingXiuWeijianding(id: Id): boolean {
  const row = isEquipment(id) ? getEquipConfigById(id) : undefined
  return row !== undefined && isDusty(row)
}

/** The `type2` of items that take no place in the bag. */
const VIRTUAL_TYPES = [2800, 2801, 4000]
/** Whether the item takes no place in the bag. */
export const isVirtualItem = (row: { readonly type2?: number } | undefined): boolean =>
  VIRTUAL_TYPES.includes(Number(row?.type2))

/** The `typeTwo` of experience pills, which can be used automatically. */
const PILL_TYPES = [2800, 2801, 2906, 4000, 4004, 4005, 4007]
/** Whether the item is an experience pill, by its `typeTwo`. */
export const isAutoUseDan = (typeTwo: number | undefined): boolean => PILL_TYPES.includes(Number(typeTwo))

/** Whether the item is a red packet that counts as a recharge. */
export const checkIsRechargeRedBag = (id: Id): boolean => itemRow(id)?.useAttr?.[0] === 'M_BindRecharge'

/** Whether the player already has the look that the item gives; undefined for items that give none. */
export function checkIsHaveTitle(id: Id): boolean | undefined {
  const { useAttr, useAttrPars = [] } = itemRow(id) ?? {}
  const look = useAttrPars[0] ?? ''
  if (useAttr?.[0] === 'M_AddTitle') return GameAPI.me.getTitle(look) !== undefined
  if (useAttr?.[0] === 'M_AddFashion') return GameAPI.me.getFashion(look) !== undefined
  return undefined
}
