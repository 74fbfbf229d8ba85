// What several pieces of a set give together. A piece of a higher tier also counts, so players can mix tiers.
import type { SuitRow } from '../../src/items/sets/tables'
import {
  allSets,
  columnsOf,
  type GearSet,
  gearSets,
  nameOf,
  piecesOf,
  SINGLE_PIECES,
  scaled,
  strengthOfSet,
} from '../items/sets'
import { rows } from '../rows'

const HEAVEN = gearSets.heaven.container
/** The gear of gods is in `EquipSuit2Cfg`, where only pieces of the same tier count together. */
const GODS = gearSets.gods.container

/** The width of a line of the tip, and of the gap after each name, in characters. */
const LINE = 19.5
const GAP = 1.2
/** How many names of pieces fit into a line of the tip. */
function perLine(set: GearSet, tier: number): number {
  const longest = Math.max(...set.pieces.map((_, slot) => nameOf(set, tier, slot).length))
  return Math.min(5, Math.max(2, Math.floor(LINE / (longest + GAP))))
}

/** The set's rows for a tier. Each stage gives more than the one before; all of them give what single pieces don't. */
export function stagesOf(set: GearSet, tier: number): SuitRow[] {
  const { stages = [], container, prefix, type, tiers } = set
  const parts = stages.reduce((sum, _, i) => sum + i + 1, 0)
  const { name = '' } = tiers[tier - 1] ?? {}
  // don't repeat the word if the tier's name ends as the set's name begins
  const title = name + (name.endsWith(type.slice(0, 2)) ? type.slice(2) : type)
  return stages.map((count, i): SuitRow => {
    const part = ((1 - SINGLE_PIECES) * (i + 1)) / parts
    return {
      id: `${prefix}${tier}_${count}`,
      weiDu: container,
      family: prefix,
      equipLevel: tier,
      suitType: count,
      equips: piecesOf(set, tier),
      lineCount: perLine(set, tier),
      taozhuangzongcheng: `[${title}]`,
      // the window of heaven's set (天罡) shows this name without the title above it
      name: container === HEAVEN ? `${title}${count}件套装` : `${count}件`,
      ...columnsOf(scaled(part, strengthOfSet(set, tier))),
    }
  })
}

export default rows(
  'EquipSuitCfg',
  { references: { equips: 'EquipCfg' } },
  (allSets as readonly GearSet[])
    .filter(({ container }) => container !== GODS)
    .flatMap(set => set.tiers.flatMap((_, tier) => stagesOf(set, tier + 1))),
)
