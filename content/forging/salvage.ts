// Sets of gear that are taken apart as categories of their own: each has a tab on the page, and a switch for doing so
// automatically.
import { type GearSet, gearSets } from '../items/sets'

interface Kind {
  /** The number of the category's tab. */
  type: number
  /** The number of its switch for automatic decomposition. */
  autoType: number
  name: string
  set: GearSet
  /** The slot if the category is only one piece of the set. */
  slot?: number
}
const { hats, heaven, legacy, treasures } = gearSets
/** The categories, each with a tab and a switch of its own. */
export const kinds: readonly Kind[] = [
  { type: 1, autoType: 7, name: '斗笠', set: hats, slot: 0 },
  { type: 2, autoType: 8, name: '护盾', set: hats, slot: 1 },
  { type: 5, autoType: 9, name: '天罡', set: heaven },
  { type: 14, autoType: 10, name: '神兵', set: legacy },
  { type: 16, autoType: 11, name: '灵宝', set: treasures },
]
/** The category of a piece; without one it belongs to `OTHERS`. */
export const kindOf = (set: GearSet, slot: number): Kind | undefined =>
  kinds.find(kind => kind.set === set && (kind.slot ?? slot) === slot)

/** The switch for all other sets. */
export const OTHERS = 12
/** The switch that stood for all sets before there were categories. Old characters may still have it on. */
const FORMER_SWITCH = '6'
/** The switches that are on, with `FORMER_SWITCH` replaced by those of today. */
export const chosenKinds = (switches: readonly string[] = []): string[] =>
  switches.flatMap(kind =>
    kind === FORMER_SWITCH ? [OTHERS, ...kinds.map(({ autoType }) => autoType)].map(String) : kind,
  )
