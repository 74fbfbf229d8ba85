// Special equipment that is handed in for good.
import { row, table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { BAG, type Item, sparesFirst, spend } from '../base/goods/bag'
import { strengthen } from '../base/growth/character'
import { given } from '../base/growth/climb'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import type { Player } from '../world/Player'
import { needSystem } from '../world/rules'

declare module '../base/Role' {
  interface Role {
    /** What has been handed in, by the suit's container and level: 1 for each piece that is there. */
    collected?: Record<string, number[]>
  }
}

const THERE = 1

export default feature({
  prepare({ role }) {
    const families = new Map<number, { level: number; status: number[] }[]>()
    for (const [key, status] of Object.entries(role.collected ?? {})) {
      const [weiDu = 0, level = 0] = key.split('_').map(Number)
      families.set(weiDu, [...(families.get(weiDu) ?? []), { level, status }])
    }
    return { shouCangInfos: [...families].map(([weiDu, shouCangInfos]) => ({ weiDu, shouCangInfos })) }
  },

  *magics({ role }) {
    for (const suit of table('CollectSuitCfg')) {
      const { weidu, level, needEquips } = suit
      const status = role.collected?.[`${weidu}_${level}`] ?? []
      const there = needEquips.filter((_, place) => status[place] === THERE)
      for (const id of there) {
        const { magicIds: magic = [], magicPars = [] } = row('CollectAttrCfg', id) ?? {}
        yield* given({ magic, magicPars })
      }
      if (there.length === needEquips.length) yield* given(suit)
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
      if (status[index] === THERE) throw new Refusal('e_got')
      spend(player, spare(player, id))
      status[index] = THERE
      role.collected = { ...role.collected, [key]: status }
      strengthen(player)
      return { container, lv, index, status: THERE }
    },
  },
})

/** The piece, when one as good is worn or lies beside it. */
function spare(player: Player, id: string): Item {
  const { role } = player
  const pieces = role.items?.filter(item => item.id === id && item.currentIndexX === BAG) ?? []
  const [piece] = pieces.sort(sparesFirst(player))
  const gear = row('EquipCfg', id)
  if (!piece || !gear) throw new Refusal('e_item')
  const asGood = role.items?.some(other => {
    const { typeMain, putSpace, itemLv = 0 } = row('EquipCfg', other.id) ?? {}
    const isHere = [BAG, gear.typeMain].includes(other.currentIndexX)
    return (
      other !== piece &&
      isHere &&
      typeMain === gear.typeMain &&
      putSpace === gear.putSpace &&
      itemLv >= gear.itemLv
    )
  })
  if (!asGood) throw new Refusal('e_notget')
  return piece
}
