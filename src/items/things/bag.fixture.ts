// The player's bag, as the server fills it.
import type { Body, Message } from '../../../protocol/codec'
import { message } from '../../world/figures/messages.fixture'
import { ItemManager } from './ItemManager'
import type { Item } from './stock'

let last = 0
/** A stack; `slot` is its place in the container. */
export const item = (id: string, slot = 0, more: Partial<Item> = {}, container = 0): Body<Item> => ({
  id,
  realId: `r${++last}`,
  count: 1,
  currentIndexX: container,
  currentIndexY: slot,
  indexX: container,
  indexY: slot,
  ...more,
})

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
export const change = (body: Body<Message<'ItemChangeResp'>>): void =>
  ItemManager.getInstance().itemChange(message('ItemChangeResp', body))
/** The record in that slot, as the client knows it. */
export const at = (slot: number, container = 0): Item => {
  const found = ItemManager.getItemInfo(slot, container)
  if (!found) throw new Error(`nothing in ${container}/${slot}`)
  return found
}
export const moved = (record: Item, indexX: number, indexY: number): Body<Item> => ({
  ...record,
  indexX,
  indexY,
})
