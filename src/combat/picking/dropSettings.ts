// The player's settings for drops: which items are shown on the ground, and which ones are picked up.
import { DataAPI } from '../../core/DataAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import type { ThingRow } from '../../items/tables'
import { PickManager } from './PickManager'

/** How one kind of setting is stored. Items and categories without a value are wanted. */
interface SettingStore {
  category: (classify: number) => string
  item: (id: string) => string
  get: (key: string) => boolean
  set: (key: string, on: boolean) => void
}
const shown: SettingStore = {
  category: classify => `showdrop${classify}`,
  item: id => `showdrop_d${id}`,
  get: key => UserConfigManager.getConfigVal(key, 1) === 1,
  // doesn't save, because a category has hundreds of items: callers save once afterwards
  set: (key, on) => UserConfigManager.userConfig.set(key, on ? 1 : 0),
}
const taken: SettingStore = {
  category: classify => `canpickup_${classify}`,
  item: id => `canpickup_${id}`,
  get: key => UserConfigManager.getRuntimeConfig(key, 1) === 1,
  set: (key, on) => UserConfigManager.setRuntimeConfig(key, on ? 1 : 0),
}
const stores = { shown, taken }
/** Whether drops are shown on the ground (`shown`), or picked up (`taken`). */
export type DropSetting = keyof typeof stores

/** Whether the player wants drops of a category to be shown or picked up. */
export const wantsCategory = (kind: DropSetting, classify: number): boolean =>
  stores[kind].get(stores[kind].category(classify))
/** The same for one item, which is only wanted if its category is. */
export const wantsItem = (kind: DropSetting, { itemId, classify = 0 }: ThingRow): boolean =>
  wantsCategory(kind, classify) && stores[kind].get(stores[kind].item(String(itemId)))

/** Switches a category on or off, with each of its items. */
export function setCategory(kind: DropSetting, classify: number, on: boolean): void {
  const { set, category, item } = stores[kind]
  for (const { itemId } of DataAPI.getThingsOfCategory(classify)) set(item(String(itemId)), on)
  set(category(classify), on)
  applyToDrops()
}
/** Switches one item on or off. Returns true if its category had to be switched on for it. */
export function setItem(kind: DropSetting, { itemId, classify = 0 }: ThingRow, on: boolean): boolean {
  const { set, category, item } = stores[kind]
  set(item(String(itemId)), on)
  const enablesCategory = on && !wantsCategory(kind, classify)
  if (enablesCategory) {
    // the other items of the category stay off
    for (const other of DataAPI.getThingsOfCategory(classify))
      if (other.itemId !== itemId) set(item(String(other.itemId)), false)
    set(category(classify), true)
  }
  applyToDrops()
  return enablesCategory
}
/** Applies the settings to the drops on the ground. */
const applyToDrops = (): void => PickManager.refreshDropItemsShow()

/** The kinds of settings that the player has changed and that aren't saved yet. */
export class UnsavedSettings extends Set<DropSetting> {
  /** Saves them: what is shown on the device, what is picked up on the server. */
  save(): void {
    if (this.size) UserConfigManager.save()
    if (this.delete('taken')) UserConfigManager.savePickupSettings2Svr()
    this.clear()
  }
}
