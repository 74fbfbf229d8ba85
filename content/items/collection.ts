// The collection (收藏): pieces that players hand in for good. Each gives attributes for ever, and a whole tier gives
// more.
import { noStrength, type Strength, strengthFrom } from '../progression'
import {
  columnsOf,
  endOfTier,
  type GearSet,
  gearSets,
  increaseFrom,
  partOf,
  piecesOf,
  SINGLE_PIECES,
  scaled,
} from './sets'

/** The sets that are collected, and the share of the collection's strength that each gives. */
const families: readonly (readonly [set: GearSet, part: number])[] = [
  [gearSets.holy, 0.25],
  [gearSets.talismans, 0.15],
]

/** The strength that a tier adds to earlier ones: pieces of those stay handed in, and still count. */
function addedBy(set: GearSet, part: number, tier: number): Strength {
  const totalBy = (last: number) =>
    last ? scaled(part, strengthFrom('so_shoucang', endOfTier(set, last))) : noStrength
  return increaseFrom(totalBy(tier - 1), totalBy(tier))
}

/** All tiers of the collected sets: the row of the whole tier, and those of its pieces. */
export const collected = families.flatMap(([set, part]) =>
  set.tiers.map(({ name }, i) => {
    const tier = i + 1
    const whole = addedBy(set, part, tier)
    return {
      suit: {
        id: `${set.container}_${tier}`,
        weidu: set.container,
        level: tier,
        levelName: name + set.type,
        needEquips: piecesOf(set, tier),
        ...columnsOf(scaled(1 - SINGLE_PIECES, whole)),
      },
      pieces: piecesOf(set, tier).map((id, slot) => ({
        id,
        ...columnsOf(partOf(set, slot, scaled(SINGLE_PIECES, whole))),
      })),
    }
  }),
)
