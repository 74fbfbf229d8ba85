// The constellations: the energy that they shine by, their things, and how those are cast anew. What was cast and paid
// for waits until it is kept, or until the next time.
import { rollStar } from '../../content/cultivation/constellations'
import { dipper, gearSets, pieceOf, tierAt } from '../../content/items/sets'
import { row } from '../../content/tables'
import type { RandomMagic } from '../../protocol/codec'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { COST_MONEY_TYPE, EquipMagicType } from '../../src/config/enums'
import { constellations, exchangeOf } from '../../src/cultivation/constellations/track'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { itemAt, itemNamed, newPieces, remove, retellItems, type Share, wears } from '../base/goods/bag'
import { charge } from '../base/goods/price'
import { retell } from '../base/growth/attributes'
import { given } from '../base/growth/climb'
import { ladder } from '../base/growth/ladder'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import { levelsOf } from '../items/sets'
import type { Player } from '../world/Player'
import { isOpen, needSystem } from '../world/rules'

interface Cast {
  place: number
  /** Which piece it was cast from: another one in its place doesn't become that. */
  piece: string
  id: string
  magics: RandomMagic[]
  /** When: no two are the same to the client. */
  time?: number
}
declare module '../base/Role' {
  interface Role {
    /** Stars of the constellations, by their numbers from 1. */
    stars?: Record<string, number>
    starEnergy?: number
    /** How often it has got energy for things today. */
    starTrades?: number
    /** The last casting, as long as it isn't kept. */
    cast?: Cast
  }
}

const { stars } = gearSets
const { xingxiuEquip } = ItemIndex
const ROOM = 4
const constellationAt = (place: number): number => Math.floor(place / ROOM)
const constant = (name: string): string => String(row('XingXiuConstCfg', name)?.value ?? '')

/** How often a casting is even better than both pieces, and what lies in the dust than what lies beside it. */
const LUCK = 0.15

export default feature({
  parts: [
    ladder({
      track: constellations,
      field: 'stars',
      points: 'starEnergy',
      branch: ({ branch }) => branch,
      branches: dipper.map((_, i) => i + 1),
      inTurn: true,
    }),
  ],
  attributes: { [ATT.att_xingneng_count]: role => role.starTrades ?? 0 },

  prepare: ({ role }) => ({
    xingXiuInfos: Object.entries(role.stars ?? {}).map(([type, lv]) => ({
      one: Number(type),
      lv,
    })),
  }),
  ready(player) {
    if (isOpen(player, constellations.system)) player.send(ProtoId.S_894, told(player.role.cast))
  },
  newDay: ({ role }) => void delete role.starTrades,

  /** Four things of a constellation are worth as much together as the weakest of them allows. */
  *magics(player) {
    const worn = levelsOf(player).get(xingxiuEquip)
    if (!worn) return
    for (const i of dipper.keys()) {
      const tiers = Array.from({ length: ROOM }, (_, slot) => worn.get(i * ROOM + slot) ?? 0)
      const suit = row('XingXiuSuitCfg', `${i + 1}${Math.min(...tiers)}`)
      if (suit) yield* given(suit)
    }
  },

  fits({ role }, { otherIndex, putSpace, quality }) {
    if (otherIndex !== xingxiuEquip) return undefined
    if (!quality) throw new Refusal('e_item_wear')
    const { type, lv } = row('XingXiuOpenCfg', putSpace) ?? {}
    if (!type || (role.stars?.[type] ?? 0) < (lv ?? 0)) throw new Refusal('e_star_low')
    return undefined
  },

  requests: {
    [ProtoId.C_892](player) {
      needSystem(player, constellations.system)
      const { role } = player
      const trades = role.starTrades ?? 0
      if (trades >= Number(constant('duihuanCount'))) throw new Refusal('e_star_times')
      const { id, count, energy } = exchangeOf(constant('exp'))
      charge(player, { things: [[id, count]] })
      retell(player, () =>
        Object.assign(role, { starTrades: trades + 1, starEnergy: (role.starEnergy ?? 0) + energy }),
      )
      return null
    },

    // what lies in the dust is one of the four things of its constellation
    [ProtoId.C_893](player, { realId }) {
      needSystem(player, constellations.system)
      const piece = itemNamed(player, realId)
      const price = row('XingXiuJdCfg', piece?.id ?? '')
      const gear = row('EquipCfg', piece?.id ?? '')
      if (!piece || !price || !gear) throw new Refusal('e_item')
      charge(player, { coins: price.needMoney, kind: COST_MONEY_TYPE.MONEY_ALL })
      const { random } = player.game.settings
      const slot = gear.putSpace + Math.floor(random() * ROOM)
      const id = pieceOf(stars, luckily(player, gear.itemLv), slot)
      const [{ randomMagics = [] } = {}] = newPieces(player, id)
      Object.assign(piece, { id, randomMagics })
      retellItems(player, [piece])
      return told({ place: slot, piece: realId, id, magics: randomMagics })
    },

    [ProtoId.C_894](player, { realId, slot, isGuarded }) {
      needSystem(player, constellations.system)
      const piece = itemAt(player, xingxiuEquip, slot)
      const material = itemNamed(player, realId)
      const gear = row('EquipCfg', piece?.id ?? '')
      const other = row('EquipCfg', material?.id ?? '')
      const price = row('XingXiuChongZhuCfg', slot)
      if (!piece || !material || !gear || !other || !price) throw new Refusal('e_item')
      const isOfKind = other.otherIndex === xingxiuEquip && other.quality > 0
      if (!isOfKind || constellationAt(other.putSpace) !== constellationAt(slot)) throw new Refusal('e_item')
      const guards: Share[] = isGuarded ? [[constant('baohuItemId'), price.items]] : []
      charge(player, { coins: price.needGold, kind: COST_MONEY_TYPE.GOLD_ALL, things: guards })
      remove(player, [material])

      const tier = tierOfCast(player, gear.itemLv, other.itemLv, isGuarded === 1)
      const id = pieceOf(stars, tier, slot)
      const { random } = player.game.settings
      const magics = rollStar({ itemLv: tier }, player.role.job, random).map(([attribute, amount]) => ({
        type: EquipMagicType.EquipXingxiuMagic,
        attribute,
        amount,
      }))
      player.role.cast = { place: slot, piece: piece.realId, id, magics, time: player.game.now() }
      return told(player.role.cast)
    },

    [ProtoId.C_895](player, { slot }) {
      const { cast } = player.role
      const piece = itemAt(player, xingxiuEquip, slot)
      if (!cast || cast.place !== slot || cast.piece !== piece?.realId) throw new Refusal('e_param')
      Object.assign(piece, { id: cast.id, randomMagics: cast.magics })
      delete player.role.cast
      retellItems(player, [piece])
      wears(player, xingxiuEquip, slot)
      return null
    },
  },
})

/** Now and then the next tier, if a player finds it by then. */
const luckily = (player: Player, tier: number): number =>
  player.game.settings.random() < LUCK && tier < tierAt(stars, player.lv) ? tier + 1 : tier

/** One of the tiers from the one piece's to the other's, and now and then the next one, if somebody finds it by then. */
function tierOfCast(player: Player, own: number, other: number, isGuarded: boolean): number {
  const { random } = player.game.settings
  const [least, most] = [Math.min(own, other), Math.max(own, other)]
  const best = luckily(player, most)
  if (best > most) return best
  const tier = least + Math.floor(random() * (most - least + 1))
  return isGuarded ? Math.max(own, tier) : tier
}

const told = (cast?: Cast) =>
  cast
    ? {
        place: cast.place,
        piece: cast.piece,
        realId: cast.id,
        time: cast.time,
        list: cast.magics.map(({ attribute, amount }) => ({ attribute, amount })),
      }
    : {}
