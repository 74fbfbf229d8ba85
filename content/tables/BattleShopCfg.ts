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
const daily = (
  itemId: string,
  count: number,
  minutes: number,
  everyCount: number,
  rank = 0,
): BattleShopRow => ({
  itemId,
  count,
  money: honourFor(minutes),
  everyCount,
  ...fromRank(rank),
})
const { arena } = gearSets
/** The price of a piece of the first tier, as minutes of hunting. Each tier costs half as much more. */
const PIECE_MINUTES = 80

export default rows('BattleShopCfg', { key: ['itemId'], references: { itemId: ['ItemCfg', 'EquipCfg'] } }, [
  { ...daily(ITEM.insightPill, 2, 5, 5), tag: 1 },
  daily(materialOf('so_qianghua'), 5, 18, 3),
  daily(materialOf('so_fabao'), 5, 20, 3),
  daily(materialOf('so_chibang'), 5, 20, 3, 1),
  daily(materialOf('so_fumo'), 5, 22, 3, 1),
  daily(ITEM.revivalPearl, 1, 15, 2, 2),
  daily(TRIO_ORDER, 1, 12, 3),
  // the arena's own equipment (竞技装备)
  ...arena.tiers.flatMap((_, tier) =>
    arena.pieces.map((_, slot) => ({
      itemId: pieceOf(arena, tier + 1, slot),
      count: 1,
      money: honourFor(PIECE_MINUTES * (1 + tier / 2)),
      lifeMaxCount: 1,
      ...fromRank(tier + 1),
    })),
  ),
])
