// What the player wants to see of what lies on the ground, and to have.
import { DataManager } from '../../config/DataManager'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import type { ThingRow } from '../../items/tables'
import { PickManager } from './PickManager'

/** Categories above this one are of items, the others of equipment. */
const GEAR = 100

export function thingsOf(classify: number): ThingRow[] {
  const rows: readonly ThingRow[] = DataManager.getDatas(classify > GEAR ? 'ItemCfg' : 'EquipCfg') ?? []
  return rows.filter(row => row.classify === classify)
}

/** Two kinds of wishes; what has been said about nothing is wanted. */
interface Wish {
  category: (classify: number) => string
  item: (id: string) => string
  get: (key: string) => boolean
  set: (key: string, on: boolean) => void
}
const shown: Wish = {
  category: classify => `showdrop${classify}`,
  item: id => `showdrop_d${id}`,
  get: key => UserConfigManager.getConfigVal(key, 1) === 1,
  // a category has hundreds of them; callers save once after setting them
  set: (key, on) => UserConfigManager.userConfig.set(key, on ? 1 : 0),
}
const taken: Wish = {
  category: classify => `canpickup_${classify}`,
  item: id => `canpickup_${id}`,
  get: key => UserConfigManager.getRuntimeConfig(key, 1) === 1,
  set: (key, on) => UserConfigManager.setRuntimeConfig(key, on ? 1 : 0),
}
const wishes = { shown, taken }
export type WishKind = keyof typeof wishes

export const wantsAll = (kind: WishKind, classify: number): boolean =>
  wishes[kind].get(wishes[kind].category(classify))
export const wants = (kind: WishKind, { itemId, classify = 0 }: ThingRow): boolean =>
  wantsAll(kind, classify) && wishes[kind].get(wishes[kind].item(String(itemId)))

/** The whole category, with each thing of it. */
export function wishAll(kind: WishKind, classify: number, on: boolean): void {
  const { set, category, item } = wishes[kind]
  for (const { itemId } of thingsOf(classify)) set(item(String(itemId)), on)
  set(category(classify), on)
  heed()
}
/** A thing that is wanted turns its category on; true when it has done so. */
export function wish(kind: WishKind, { itemId, classify = 0 }: ThingRow, on: boolean): boolean {
  const { set, category, item } = wishes[kind]
  set(item(String(itemId)), on)
  const opens = on && !wantsAll(kind, classify)
  if (opens) {
    // the others stay off
    for (const other of thingsOf(classify))
      if (other.itemId !== itemId) set(item(String(other.itemId)), false)
    set(category(classify), true)
  }
  heed()
  return opens
}
/** What lies about now follows, too. */
const heed = (): void => PickManager.refreshDropItemsShow()

/** Which kinds the player has changed since they were kept. */
export class Changes extends Set<WishKind> {
  /** The device keeps what is shown, the server what is picked up. */
  keep(): void {
    if (this.size) UserConfigManager.save()
    if (this.delete('taken')) UserConfigManager.savePickupSettings2Svr()
    this.clear()
  }
}
