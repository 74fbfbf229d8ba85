// Set bonuses: what pieces of the same set give besides their own attributes.
import { findRow, table } from '../../content/tables'
import { standingOf } from '../../src/character/suits/halfSetLevel'
import type { SuitRow } from '../../src/items/sets/tables'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { placesOf } from '../../src/items/things/pairs'
import { itemAt, scaledMagicsOf } from '../base/goods/bag'
import { magicsOfRow } from '../base/growth/climb'
import { feature } from '../feature'
import type { Magic } from '../world/force'
import type { Player } from '../world/Player'

const { equip, panguPageEquip, tianDiEquip, tiangangEquip, vereDiEquip } = ItemIndex

export default feature({
  *magics(player) {
    const worn = levelsOf(player)
    for (const suit of reachedStages(worn)) yield* magicsOfRow(suit)
    yield* heavenBonus([...(worn.get(tiangangEquip)?.values() ?? [])])
    yield* panguBonus(player)
  },
})

/** The gear of heaven's emperor (天帝) strengthens the gear of Pangu (盘古): each piece the one in the same slot. */
function* panguBonus(player: Player): Iterable<Magic> {
  for (const { id, currentIndexX, currentIndexY: slot } of player.role.items ?? []) {
    const share = currentIndexX === tianDiEquip && findRow('PanGuAddCfg', id)?.magicPars2
    if (share)
      yield* scaledMagicsOf(
        findRow('EquipCfg', itemAt(player, panguPageEquip, slot)?.id ?? ''),
        Number(share),
      )
  }
}

/** Levels of pieces, by container and slot. */
type Worn = ReadonlyMap<number, ReadonlyMap<number, number>>

/** The levels of all pieces that the player wears. */
export function levelsOf({ role }: Player): Worn {
  const worn = new Map<number, Map<number, number>>()
  for (const { id, currentIndexX: container, currentIndexY: slot } of role.items ?? []) {
    const piece = findRow('EquipCfg', id)
    if (piece?.otherIndex !== container) continue
    if (!worn.has(container)) worn.set(container, new Map())
    worn.get(container)?.set(slot, piece.itemLv)
  }
  return worn
}

interface Piece {
  /** The slots where it can be worn. */
  places: readonly number[]
  /** The piece's rank: a higher value is stronger. */
  itemLv: number
}
/** The pieces of each row's `equips`, cached since strength is computed often and the tables never change. */
const piecesCache = new WeakMap<readonly string[], readonly Piece[]>()
function piecesOf(equips: readonly string[]): readonly Piece[] {
  const known =
    piecesCache.get(equips) ??
    equips.flatMap(id => {
      const piece = findRow('EquipCfg', id)
      return piece ? [{ places: placesOf(piece), itemLv: piece.itemLv }] : []
    })
  piecesCache.set(equips, known)
  return known
}

/** The highest stage of each family that the worn pieces reach. A better piece in the same slot counts too. */
function reachedStages(worn: Worn): Iterable<SuitRow> {
  const best = new Map<string, SuitRow>()
  for (const suit of [...table('EquipSuit2Cfg'), ...table('EquipSuitCfg')]) {
    const { family, suitType, equipLevel = 0, equips, weiDu = equip } = suit
    const levels = worn.get(weiDu)
    const key = `${family} ${suitType}`
    if (!levels || weiDu === tiangangEquip || equipLevel <= (best.get(key)?.equipLevel ?? 0)) continue
    const counts = ({ places, itemLv }: Piece) => {
      // a ring counts on either hand
      const level = Math.max(0, ...places.map(place => levels.get(place) ?? 0))
      // gear of gods and demons (神魔) only counts for its own level
      return weiDu === vereDiEquip ? level === itemLv : level >= itemLv
    }
    if (piecesOf(equips).filter(counts).length >= suitType) best.set(key, suit)
  }
  return best.values()
}

/** How many pieces of the heavenly stars (天罡) their two bonuses take. */
const HEAVEN = { half: 5, all: 10 }

/** The bonuses of the heavenly stars (天罡). */
function* heavenBonus(levels: readonly number[]) {
  const stage = (level: number, count: number) =>
    table('EquipSuitCfg').find(
      ({ weiDu, equipLevel, suitType }) =>
        weiDu === tiangangEquip && equipLevel === level && suitType === count,
    )
  const { now, nowEntry } = standingOf(levels, HEAVEN, level => stage(level, HEAVEN.all) !== undefined)
  if (!now) return
  yield* magicsOfRow(stage(now, HEAVEN.half))
  if ((nowEntry?.count ?? 0) >= HEAVEN.all) yield* magicsOfRow(stage(now, HEAVEN.all))
}
