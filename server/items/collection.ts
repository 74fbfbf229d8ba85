// The collection (收藏): special equipment that players hand in for good, for attributes.
import { findRow, table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { BAG, type Item, sparesFirst, spend } from '../base/goods/bag'
import { updateStrength } from '../base/growth/character'
import { magicsOfRow } from '../base/growth/climb'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import type { Player } from '../world/Player'
import { needSystem } from '../world/rules'

declare module '../base/Role' {
  interface Role {
    /** The pieces handed in, by the suit's container and level: 1 for each that is there. */
    collected?: Record<string, number[]>
  }
}

/** The status of a piece that was handed in; 0 for others. */
const HANDED_IN = 1

export default feature({
  prepare({ role }) {
    const suitsByContainer = new Map<number, { level: number; status: number[] }[]>()
    for (const [key, status] of Object.entries(role.collected ?? {})) {
      const [container = 0, level = 0] = key.split('_').map(Number)
      suitsByContainer.set(container, [...(suitsByContainer.get(container) ?? []), { level, status }])
    }
    return {
      shouCangInfos: [...suitsByContainer].map(([weiDu, shouCangInfos]) => ({ weiDu, shouCangInfos })),
    }
  },

  *magics({ role }) {
    for (const suit of table('CollectSuitCfg')) {
      const { weidu, level, needEquips } = suit
      const status = role.collected?.[`${weidu}_${level}`] ?? []
      const handedIn = needEquips.filter((_, place) => status[place] === HANDED_IN)
      for (const id of handedIn) {
        const { magicIds: magic = [], magicPars = [] } = findRow('CollectAttrCfg', id) ?? {}
        yield* magicsOfRow({ magic, magicPars })
      }
      if (handedIn.length === needEquips.length) yield* magicsOfRow(suit)
    }
  },

  requests: {
    [ProtoId.C_337](player, { container, lv, index }) {
      needSystem(player, 'so_shoucang')
      const { role } = player
      const suit = table('CollectSuitCfg').find(row => row.weidu === container && row.level === lv)
      const id = suit?.needEquips[index]
      if (!suit || !id) throw new Refusal('e_param')
      const key = `${container}_${lv}`
      const status = suit.needEquips.map((_, i) => role.collected?.[key]?.[i] ?? 0)
      if (status[index] === HANDED_IN) throw new Refusal('e_got')
      spend(player, needSpare(player, id))
      status[index] = HANDED_IN
      role.collected = { ...role.collected, [key]: status }
      updateStrength(player)
      return { container, lv, index, status: HANDED_IN }
    },
  },
})

/** The copy of a piece to hand in. It is refused while the player has no other piece for its slot that is as good. */
function needSpare(player: Player, id: string): Item {
  const { role } = player
  const pieces = role.items?.filter(item => item.id === id && item.currentIndexX === BAG) ?? []
  const [piece] = pieces.sort(sparesFirst(player))
  const gear = findRow('EquipCfg', id)
  if (!piece || !gear) throw new Refusal('e_item')
  const asGood = role.items?.some(other => {
    const { typeMain, putSpace, itemLv = 0 } = findRow('EquipCfg', other.id) ?? {}
    // a piece is worn in the container that has the number of its kind
    const isInBagOrWorn = [BAG, gear.typeMain].includes(other.currentIndexX)
    return (
      other !== piece &&
      isInBagOrWorn &&
      typeMain === gear.typeMain &&
      putSpace === gear.putSpace &&
      itemLv >= gear.itemLv
    )
  })
  if (!asGood) throw new Refusal('e_notget')
  return piece
}
