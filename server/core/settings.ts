// What a player chose for hanging up, recycling and picking up. The server keeps it as the client wrote it.
import type { GuajiSetting, IntStrMsg, PickItem } from '../../protocol/codec'
import { ProtoId } from '../../protocol/ids'
import { fits } from '../bounds'
import { feature } from '../feature'
import { Refusal } from '../Refusal'
import type { Role } from '../Role'

declare module '../Role' {
  interface Role {
    hangUp?: GuajiSetting
    pickUp?: PickItem[]
  }
}

/** Rows of whole design tables, by their ids: in one message, and all that is kept. */
const message = { text: 40, entries: 3_000 }
const all = { text: 40, entries: 6_000 }

/** What the player has set for automatic play, or what holds until then. */
export const choiceOf = ({ hangUp }: Role, key: string, usual: number): number =>
  hangUp?.items.find(item => item.strValue === key)?.intValue ?? usual

export default feature({
  bounds: { [ProtoId.C_31]: message, [ProtoId.C_34]: message },
  requests: {
    // where nothing is kept, the client tells what it has
    [ProtoId.C_35]: ({ role }) => role.hangUp ?? null,
    [ProtoId.C_36]: ({ role }) => (role.pickUp ? { itemList: role.pickUp } : null),

    // Long lists come in two messages, and the one that names maps names nothing else.
    [ProtoId.C_31]({ role }, { map, items, huishous }) {
      const old = role.hangUp ?? { map: '', items: [], huishous: [] }
      const isAboutMaps = !items.length && !huishous.length
      role.hangUp = {
        map: isAboutMaps ? map.replace(/^0$/, '').replaceAll('&', ',') : old.map,
        items: merge(old.items, items, item => item.strValue),
        huishous: merge<IntStrMsg>(old.huishous, huishous, item => item.strValue),
      }
    },
    [ProtoId.C_34]({ role }, { itemList }) {
      role.pickUp = merge(role.pickUp ?? [], itemList, item => item.type)
    },
  },
})

/** Later choices take the place of earlier ones. */
function merge<T>(old: T[], news: T[], key: (item: T) => unknown): T[] {
  const merged = [...new Map([...old, ...news].map(item => [key(item), item])).values()]
  if (!fits(merged, all)) throw new Refusal('e_long')
  return merged
}
