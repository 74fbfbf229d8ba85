// Fills the player's bag with messages like those of the server.
import type { Body, Message } from '../../../protocol/codec'
import { message } from '../../world/figures/messages.fixture'
import type { EquipRow } from '../tables'
import { ItemIndex } from './ItemConst'
import { ItemManager } from './ItemManager'
import type { Item } from './stock'

const { packge, storage, equip, doulihudun } = ItemIndex

let lastRealId = 0
/**
 * A stack in a slot of a container, the bag by default. The ids of ordinary gear say what it is: "E201" is of tier 2,
 * for `JOB` 0 (3 stands for all), and worn in slot 1. "EF201" is a fine piece, and "EB201" one from a boss.
 */
export const item = (
  id: string,
  slot = 0,
  fields: Partial<Item> = {},
  container: number = packge,
): Body<Item> => ({
  id,
  realId: `r${++lastRealId}`,
  count: 1,
  currentIndexX: container,
  currentIndexY: slot,
  indexX: container,
  indexY: slot,
  ...fields,
})

/** A piece of ordinary gear that the player wears. */
export const wornItem = (id: string, slot = 0, fields: Partial<Item> = {}): Body<Item> =>
  item(id, slot, fields, equip)

/** A row of `EquipCfg` for ordinary gear of the first level, a helmet unless `putSpace` names another slot. */
export const gearRow = (itemId: string, columns: Partial<EquipRow> = {}): EquipRow => ({
  itemId,
  name: itemId,
  quality: 0,
  iconId: '',
  typeMain: equip,
  otherIndex: equip,
  putSpace: 2,
  itemLv: 1,
  ...columns,
})

/** The containers that `load` empties if it is given no items for them. */
const alwaysLoaded: readonly number[] = [packge, storage, equip, doulihudun]
/** Loads all items, like a login. */
export const load = (...items: Body<Item>[]): void =>
  ItemManager.getInstance().initItemInfo(
    message('InitPackageItemsResponse', {
      packageItems: [...new Set([...alwaysLoaded, ...items.map(({ currentIndexX }) => currentIndexX)])].map(
        type => ({ type, addList: items.filter(({ currentIndexX }) => currentIndexX === type) }),
      ),
    }),
  )
/** Sends a change of some items. */
export const change = (body: Body<Message<'ItemChangeResp'>>): void =>
  ItemManager.getInstance().itemChange(message('ItemChangeResp', body))
/** The client's record of the item in a slot. */
export const itemAt = (slot: number, container: number = packge): Item => {
  const record = ItemManager.getItemInfo(slot, container)
  if (!record) throw new Error(`nothing in ${container}/${slot}`)
  return record
}
/** A record of an item that moves to another slot. */
export const moved = (record: Item, container: number, slot: number): Body<Item> => ({
  ...record,
  indexX: container,
  indexY: slot,
})
