// Pieces that one hands in for good: each adds something for ever, and a whole tier more.
import { gives, none, type Strength } from '../progression'
import { beyond, columnsOf, type GearSet, gearSets, partOf, piecesOf, SINGLE, scaled, until } from './sets'

/** What is collected, and the part of the system's gains that all of it brings. */
const families: readonly (readonly [set: GearSet, part: number])[] = [
  [gearSets.holy, 0.25],
  [gearSets.talismans, 0.15],
]

/** What is handed in stays, so that a tier adds only what those before it don't give yet. */
function addedBy(set: GearSet, part: number, tier: number): Strength {
  const total = (tier: number) => (tier ? scaled(part, gives('so_shoucang', until(set, tier))) : none)
  return beyond(total(tier - 1), total(tier))
}

export const collected = families.flatMap(([set, part]) =>
  set.tiers.map(({ name }, i) => {
    const tier = i + 1
    const whole = addedBy(set, part, tier)
    return {
      suit: {
        id: `${set.place}_${tier}`,
        weidu: set.place,
        level: tier,
        levelName: name + set.type,
        needEquips: piecesOf(set, tier),
        ...columnsOf(scaled(1 - SINGLE, whole)),
      },
      pieces: piecesOf(set, tier).map((id, slot) => ({
        id,
        ...columnsOf(partOf(set, slot, scaled(SINGLE, whole))),
      })),
    }
  }),
)
