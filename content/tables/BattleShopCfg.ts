// The shop of the arenas (竞技商店), which sells for honour.
import type { BattleShopRow } from '../../src/pvp/battle/tables'
import { honourFor } from '../bosses/secretRealms'
import { ITEM } from '../items/ids'
import { gearSets, pieceOf } from '../items/sets'
import { materialOf } from '../materials'
import { TRIO_ORDER } from '../pvp/arenas'
import { rows } from '../rows'

/** The rank of the league that a buyer must have. The level within the rank doesn't matter. */
const fromRank = (rank: number) => ({ rank, level: 1 })
interface Daily {
  /** The pieces in a pack, and its price in minutes of hunting. */
  count: number
  minutes: number
  /** How many packs a player can buy a day. */
  packs: number
  rank?: number
}
const daily = (itemId: string, { count, minutes, packs, rank = 0 }: Daily): BattleShopRow => ({
  itemId,
  count,
  money: honourFor(minutes),
  everyCount: packs,
  ...fromRank(rank),
})
const { arena } = gearSets
/** The price of a piece of the first tier, as minutes of hunting. Each tier costs half as much more. */
const PIECE_MINUTES = 80

export default rows('BattleShopCfg', { key: ['itemId'], references: { itemId: ['ItemCfg', 'EquipCfg'] } }, [
  { ...daily(ITEM.insightPill, { count: 2, minutes: 5, packs: 5 }), tag: 1 },
  daily(materialOf('so_qianghua'), { count: 5, minutes: 18, packs: 3 }),
  daily(materialOf('so_fabao'), { count: 5, minutes: 20, packs: 3 }),
  daily(materialOf('so_chibang'), { count: 5, minutes: 20, packs: 3, rank: 1 }),
  daily(materialOf('so_fumo'), { count: 5, minutes: 22, packs: 3, rank: 1 }),
  daily(ITEM.revivalPearl, { count: 1, minutes: 15, packs: 2, rank: 2 }),
  daily(TRIO_ORDER, { count: 1, minutes: 12, packs: 3 }),
  // the arena's own equipment (竞技装备)
  ...arena.tiers.flatMap((_, tier) =>
    Array.from(arena.pieces.keys(), slot => ({
      itemId: pieceOf(arena, tier + 1, slot),
      count: 1,
      money: honourFor(PIECE_MINUTES * (1 + tier / 2)),
      lifeMaxCount: 1,
      ...fromRank(tier + 1),
    })),
  ),
])
