// Sets whose pieces are taken apart by kinds of their own: each has a tab on the page, and one in its settings.
import { type GearSet, gearSets } from '../items/sets'

interface Kind {
  /** The category that clients know it by. */
  type: number
  /** By which it is taken apart without a word. */
  autoType: number
  name: string
  set: GearSet
  /** One piece of it; else all. */
  slot?: number
}
const { hats, heaven, legacy, treasures } = gearSets
export const kinds: readonly Kind[] = [
  { type: 1, autoType: 7, name: '斗笠', set: hats, slot: 0 },
  { type: 2, autoType: 8, name: '护盾', set: hats, slot: 1 },
  { type: 5, autoType: 9, name: '天罡', set: heaven },
  { type: 14, autoType: 10, name: '神兵', set: legacy },
  { type: 16, autoType: 11, name: '灵宝', set: treasures },
]
export const kindOf = (set: GearSet, slot: number): Kind | undefined =>
  kinds.find(kind => kind.set === set && (kind.slot ?? slot) === slot)

/** All other sets. */
export const OTHERS = 12
/** Stood for all sets before there were kinds: characters may still have it chosen. */
const FORMER = '6'
export const chosenKinds = (chosen: readonly string[] = []): string[] =>
  chosen.flatMap(kind =>
    kind === FORMER ? [OTHERS, ...kinds.map(({ autoType }) => autoType)].map(String) : kind,
  )
