// The player's settings for drops: which items are shown on the ground, and which ones are picked up.
import { DataManager } from '../../config/DataManager'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import type { ThingRow } from '../../items/tables'
import { PickManager } from './PickManager'

/** The highest category of equipment. Higher ones are of other items. */
const MAX_GEAR_CATEGORY = 100

export function thingsOf(classify: number): ThingRow[] {
  const rows: readonly ThingRow[] =
    DataManager.getDatas(classify > MAX_GEAR_CATEGORY ? 'ItemCfg' : 'EquipCfg') ?? []
  return rows.filter(row => row.classify === classify)
}

/** How one kind of setting is stored. Items and categories without a value are wanted. */
interface WishStore {
  category: (classify: number) => string
  item: (id: string) => string
  get: (key: string) => boolean
  set: (key: string, on: boolean) => void
}
const shown: WishStore = {
  category: classify => `showdrop${classify}`,
  item: id => `showdrop_d${id}`,
  get: key => UserConfigManager.getConfigVal(key, 1) === 1,
  // doesn't save, because a category has hundreds of items: callers save once afterwards
  set: (key, on) => UserConfigManager.userConfig.set(key, on ? 1 : 0),
}
const taken: WishStore = {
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

/** Switches a category on or off, with each of its items. */
export function wishAll(kind: WishKind, classify: number, on: boolean): void {
  const { set, category, item } = wishes[kind]
  for (const { itemId } of thingsOf(classify)) set(item(String(itemId)), on)
  set(category(classify), on)
  applyToDrops()
}
/** Switches one item on or off. Returns true if its category had to be switched on for it. */
export function wish(kind: WishKind, { itemId, classify = 0 }: ThingRow, on: boolean): boolean {
  const { set, category, item } = wishes[kind]
  set(item(String(itemId)), on)
  const enablesCategory = on && !wantsAll(kind, classify)
  if (enablesCategory) {
    // the other items of the category stay off
    for (const other of thingsOf(classify))
      if (other.itemId !== itemId) set(item(String(other.itemId)), false)
    set(category(classify), true)
  }
  applyToDrops()
  return enablesCategory
}
/** Applies the settings to the drops on the ground. */
const applyToDrops = (): void => PickManager.refreshDropItemsShow()

/** The kinds of settings that the player has changed and that aren't saved yet. */
export class Changes extends Set<WishKind> {
  /** Saves them: what is shown on the device, what is picked up on the server. */
  keep(): void {
    if (this.size) UserConfigManager.save()
    if (this.delete('taken')) UserConfigManager.savePickupSettings2Svr()
    this.clear()
  }
}
