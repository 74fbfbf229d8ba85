import type { SuitRow } from '../../src/items/sets/tables'
import {
  allSets,
  columnsOf,
  type GearSet,
  gearSets,
  nameOf,
  piecesOf,
  SINGLE,
  scaled,
  worthOf,
} from '../items/sets'
import { rows } from '../rows'

// What several pieces of a set give together. A better piece in the same place counts too, so one may mix tiers.

const HEAVEN = gearSets.heaven.place
/** They count in a table of their own, for there only the pieces of one tier belong together. */
const GODS = gearSets.gods.place

/** As many names as a line of the tip has room for. */
function perLine(set: GearSet, tier: number): number {
  const longest = Math.max(...set.pieces.map((_, slot) => nameOf(set, tier, slot).length))
  return Math.min(5, Math.max(2, Math.floor(19.5 / (longest + 1.2))))
}

/** Each stage gives more than the one before it; all together what single pieces leave. */
export function stagesOf(set: GearSet, tier: number): SuitRow[] {
  const { stages = [], place, mark, type, tiers } = set
  const parts = stages.reduce((sum, _, i) => sum + i + 1, 0)
  const { name = '' } = tiers[tier - 1] ?? {}
  // some tiers are called like what they are of
  const title = name + (name.endsWith(type.slice(0, 2)) ? type.slice(2) : type)
  return stages.map((count, i) => {
    const part = ((1 - SINGLE) * (i + 1)) / parts
    return {
      id: `${mark}${tier}_${count}`,
      weiDu: place,
      family: mark,
      equipLevel: tier,
      suitType: count,
      equips: piecesOf(set, tier),
      lineCount: perLine(set, tier),
      taozhuangzongcheng: `[${title}]`,
      name: place === HEAVEN ? `${title}${count}件套装` : `${count}件`,
      ...columnsOf(scaled(part, worthOf(set, tier))),
    }
  })
}

export default rows(
  'EquipSuitCfg',
  { references: { equips: 'EquipCfg' } },
  (allSets as readonly GearSet[])
    .filter(({ place }) => place !== GODS)
    .flatMap(set => set.tiers.flatMap((_, tier) => stagesOf(set, tier + 1))),
)
