import type { BattleShopRow } from '../../src/pvp/battle/tables'
import { honour } from '../bosses/secretRealms'
import { ITEM } from '../items/ids'
import { gearSets, pieceOf } from '../items/sets'
import { materialOf } from '../materials'
import { TRIO_ORDER } from '../pvp/arenas'
import { rows } from '../rows'

/** Which rank one must have; within a rank everybody may buy. */
const from = (rank: number) => ({ rank, level: 1 })
const daily = (
  itemId: string,
  count: number,
  minutes: number,
  everyCount: number,
  rank = 0,
): BattleShopRow => ({
  itemId,
  count,
  money: honour(minutes),
  everyCount,
  ...from(rank),
})
const { arena } = gearSets
/** What finding a piece of the first tier would take; better ones more. */
const PIECE = 80

export default rows('BattleShopCfg', { key: ['itemId'], references: { itemId: ['ItemCfg', 'EquipCfg'] } }, [
  { ...daily(ITEM.insightPill, 2, 5, 5), tag: 1 },
  daily(materialOf('so_qianghua'), 5, 18, 3),
  daily(materialOf('so_fabao'), 5, 20, 3),
  daily(materialOf('so_chibang'), 5, 20, 3, 1),
  daily(materialOf('so_fumo'), 5, 22, 3, 1),
  daily(ITEM.revivalPearl, 1, 15, 2, 2),
  daily(TRIO_ORDER, 1, 12, 3),
  // the arms of the arena, earned there
  ...arena.tiers.flatMap((_, tier) =>
    arena.pieces.map((_, slot) => ({
      itemId: pieceOf(arena, tier + 1, slot),
      count: 1,
      money: honour(PIECE * (1 + tier / 2)),
      lifeMaxCount: 1,
      ...from(tier + 1),
    })),
  ),
])
