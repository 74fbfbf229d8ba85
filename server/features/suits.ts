// What pieces that belong together give beside their own attributes.
import { row, table } from '../../content/tables'
import type { SuitRow } from '../../src/items/sets/tables'
import { feature } from '../feature'
import type { Player } from '../world/Player'

const WORN = 2

export default feature({
  *magics(player) {
    for (const { magic = [], magicPars = [] } of reached(player))
      for (const [i, attribute] of magic.entries()) yield [attribute, String(magicPars[i])]
  },
})

/** The highest stage of each family that so many pieces are enough for. A better piece in the same place counts too. */
function reached({ role }: Player): Iterable<SuitRow> {
  const levels = new Map<number, number>()
  for (const { id, currentIndexX, currentIndexY } of role.items ?? [])
    if (currentIndexX === WORN) levels.set(currentIndexY, row('EquipCfg', id)?.itemLv ?? 0)
  const counts = (id: string) => {
    const piece = row('EquipCfg', id)
    return !!piece && (levels.get(piece.putSpace) ?? 0) >= piece.itemLv
  }
  const best = new Map<string, SuitRow>()
  for (const suit of levels.size ? table('EquipSuit2Cfg') : []) {
    const { family, suitType, equipLevel = 0, equips } = suit
    const key = `${family} ${suitType}`
    if (equipLevel > (best.get(key)?.equipLevel ?? 0) && equips.filter(counts).length >= suitType)
      best.set(key, suit)
  }
  return best.values()
}
