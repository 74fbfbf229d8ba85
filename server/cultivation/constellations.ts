// The constellations (星宿): stars that are lit with energy, gear for each constellation, and recasting that gear. A
// recast result is stored until the player accepts it or casts again.
import { rollStar } from '../../content/cultivation/constellations'
import { CONSTELLATIONS, gearSets, pieceOf, setTierAt } from '../../content/items/sets'
import { findRow } from '../../content/tables'
import type { RandomMagic } from '../../protocol/codec'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { COST_MONEY_TYPE, EquipMagicType } from '../../src/config/enums'
import { constellations, exchangeOf } from '../../src/cultivation/constellations/track'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { itemAt, itemNamed, newPieces, remove, type Share, sendItems, showWorn } from '../base/goods/bag'
import { charge } from '../base/goods/price'
import { changeAndTell } from '../base/growth/attributes'
import { magicsOfRow } from '../base/growth/climb'
import { ladder } from '../base/growth/ladder'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import { levelsOf } from '../items/sets'
import type { Player } from '../world/Player'
import { isOpen, needSystem } from '../world/rules'

/** The result of recasting a worn piece, which the player hasn't accepted yet. */
interface Cast {
  /** The slot in which the piece is worn. */
  place: number
  /** The `realId` of the recast piece. The result can't be applied to another piece in the same slot. */
  piece: string
  /** The item that the piece becomes, and its random attributes. */
  id: string
  magics: RandomMagic[]
  /** When it was cast: by this time the client recognises a result that the player has discarded. */
  time?: number
}
declare module '../base/Role' {
  interface Role {
    /** The stars of each constellation, by its number from 1. */
    stars?: Record<string, number>
    starEnergy?: number
    /** How many times items were exchanged for energy today. */
    starTrades?: number
    /** The last recast result, until it is accepted. */
    cast?: Cast
  }
}

const { stars } = gearSets
const { xingxiuEquip } = ItemIndex
/** Each constellation has gear in four slots. */
const PIECES = 4
/** The index of the constellation to which a slot belongs. */
const constellationAt = (slot: number): number => Math.floor(slot / PIECES)
const constant = (name: string): string => String(findRow('XingXiuConstCfg', name)?.value ?? '')

/** The chance that recasting or identifying gives a piece of one tier more, from 0 to 1. */
const UPGRADE_CHANCE = 0.15

export default feature({
  parts: [
    ladder({
      track: constellations,
      field: 'stars',
      points: 'starEnergy',
      branch: ({ branch }) => branch,
      branches: CONSTELLATIONS.map((_, i) => i + 1),
      inTurn: true,
    }),
  ],
  attributes: { [ATT.att_xingneng_count]: role => role.starTrades ?? 0 },

  prepare: ({ role }) => ({
    xingXiuInfos: Object.entries(role.stars ?? {}).map(([type, lv]) => ({
      branch: Number(type),
      lv,
    })),
  }),
  ready(player) {
    if (isOpen(player, constellations.system)) player.send(ProtoId.S_894, castMessage(player.role.cast))
  },
  newDay: ({ role }) => void delete role.starTrades,

  /** The set bonus of a constellation depends on the lowest tier of its four pieces. */
  *magics(player) {
    const worn = levelsOf(player).get(xingxiuEquip)
    if (!worn) return
    for (const constellation of CONSTELLATIONS.keys()) {
      const firstSlot = constellation * PIECES
      const tiers = Array.from({ length: PIECES }, (_, i) => worn.get(firstSlot + i) ?? 0)
      const suit = findRow('XingXiuSuitCfg', `${constellation + 1}${Math.min(...tiers)}`)
      if (suit) yield* magicsOfRow(suit)
    }
  },

  fits({ role }, { otherIndex, putSpace, quality }) {
    if (otherIndex !== xingxiuEquip) return undefined
    // dusty pieces have quality 0 until they are identified
    if (!quality) throw new Refusal('e_item_wear')
    // each slot opens with a number of stars of its constellation
    const { type, lv } = findRow('XingXiuOpenCfg', putSpace) ?? {}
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
      changeAndTell(player, () =>
        Object.assign(role, { starTrades: trades + 1, starEnergy: (role.starEnergy ?? 0) + energy }),
      )
      return null
    },

    // identifies a dusty piece: it becomes a random piece of its constellation
    [ProtoId.C_893](player, { realId }) {
      needSystem(player, constellations.system)
      const piece = itemNamed(player, realId)
      const price = findRow('XingXiuJdCfg', piece?.id ?? '')
      const gear = findRow('EquipCfg', piece?.id ?? '')
      if (!piece || !price || !gear) throw new Refusal('e_item')
      charge(player, { coins: price.needMoney, kind: COST_MONEY_TYPE.MONEY_ALL })
      const { random } = player.game.settings
      // a dusty piece has the first slot of its constellation, and in `itemLv` its tier, as all of this gear
      const slot = gear.putSpace + Math.floor(random() * PIECES)
      const id = pieceOf(stars, perhapsNextTier(player, gear.itemLv), slot)
      const [{ randomMagics = [] } = {}] = newPieces(player, id)
      Object.assign(piece, { id, randomMagics })
      sendItems(player, [piece])
      return castMessage({ place: slot, piece: realId, id, magics: randomMagics })
    },

    // recasts a worn piece; another piece of its constellation is used up as material
    [ProtoId.C_894](player, { realId, slot, isGuarded }) {
      needSystem(player, constellations.system)
      const piece = itemAt(player, xingxiuEquip, slot)
      const material = itemNamed(player, realId)
      const gear = findRow('EquipCfg', piece?.id ?? '')
      const materialGear = findRow('EquipCfg', material?.id ?? '')
      const price = findRow('XingXiuChongZhuCfg', slot)
      if (!piece || !material || !gear || !materialGear || !price) throw new Refusal('e_item')
      const isIdentified = materialGear.quality > 0
      const isOfConstellation =
        materialGear.otherIndex === xingxiuEquip &&
        constellationAt(materialGear.putSpace) === constellationAt(slot)
      if (!isIdentified || !isOfConstellation) throw new Refusal('e_item')
      // the column `items` is the number of stones that keep the piece from losing tiers
      const guards: Share[] = isGuarded ? [[constant('baohuItemId'), price.items]] : []
      charge(player, { coins: price.needGold, kind: COST_MONEY_TYPE.GOLD_ALL, things: guards })
      remove(player, [material])

      const tier = tierOfCast(player, gear.itemLv, materialGear.itemLv, isGuarded === 1)
      const id = pieceOf(stars, tier, slot)
      const { random } = player.game.settings
      const magics = rollStar({ itemLv: tier }, player.role.job, random).map(([attribute, amount]) => ({
        type: EquipMagicType.EquipXingxiuMagic,
        attribute,
        amount,
      }))
      player.role.cast = { place: slot, piece: piece.realId, id, magics, time: player.game.now() }
      return castMessage(player.role.cast)
    },

    [ProtoId.C_895](player, { slot }) {
      const { cast } = player.role
      const piece = itemAt(player, xingxiuEquip, slot)
      if (!cast || cast.place !== slot || cast.piece !== piece?.realId) throw new Refusal('e_param')
      Object.assign(piece, { id: cast.id, randomMagics: cast.magics })
      delete player.role.cast
      sendItems(player, [piece])
      showWorn(player, xingxiuEquip, slot)
      return null
    },
  },
})

/** Now and then the next tier, if players of this level can already find it. */
const perhapsNextTier = (player: Player, tier: number): number =>
  player.game.settings.random() < UPGRADE_CHANCE && tier < setTierAt(stars, player.lv) ? tier + 1 : tier

/** A random tier between those of both pieces, and now and then one tier more. A guarded piece never loses tiers. */
function tierOfCast(player: Player, current: number, material: number, isGuarded: boolean): number {
  const { random } = player.game.settings
  const [least, most] = [Math.min(current, material), Math.max(current, material)]
  const best = perhapsNextTier(player, most)
  if (best > most) return best
  const tier = least + Math.floor(random() * (most - least + 1))
  return isGuarded ? Math.max(current, tier) : tier
}

/** The message about a recast or identified piece; empty if there is none. */
const castMessage = (cast?: Cast) =>
  cast
    ? {
        place: cast.place,
        piece: cast.piece,
        id: cast.id,
        time: cast.time,
        list: cast.magics.map(({ attribute, amount }) => ({ attribute, amount })),
      }
    : {}
