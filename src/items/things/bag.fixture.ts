// Fills the player's bag with messages like those of the server.
import type { Body, Message } from '../../../protocol/codec'
import { message } from '../../world/figures/messages.fixture'
import { ItemManager } from './ItemManager'
import type { Item } from './stock'

let lastRealId = 0
/** A stack in a slot of a container, the bag by default. */
export const item = (id: string, slot = 0, fields: Partial<Item> = {}, container = 0): Body<Item> => ({
  id,
  realId: `r${++lastRealId}`,
  count: 1,
  currentIndexX: container,
  currentIndexY: slot,
  indexX: container,
  indexY: slot,
  ...fields,
})

/** Loads all items, like a login. */
export const load = (...items: Body<Item>[]): void =>
  ItemManager.getInstance().initItemInfo(
    message('InitPackageItemsResponse', {
      packageItems: [...new Set([0, 1, 2, 12, ...items.map(({ currentIndexX }) => currentIndexX)])].map(
        type => ({
          type,
          addList: items.filter(({ currentIndexX }) => currentIndexX === type),
        }),
      ),
    }),
  )
/** Sends a change of some items. */
export const change = (body: Body<Message<'ItemChangeResp'>>): void =>
  ItemManager.getInstance().itemChange(message('ItemChangeResp', body))
/** The client's record of the item in a slot. */
export const itemAt = (slot: number, container = 0): Item => {
  const record = ItemManager.getItemInfo(slot, container)
  if (!record) throw new Error(`nothing in ${container}/${slot}`)
  return record
}
/** A record of an item that moves to another slot. */
export const moved = (record: Item, indexX: number, indexY: number): Body<Item> => ({
  ...record,
  indexX,
  indexY,
})
