// What stays with whoever has used it once: a dress, a title, a skill. Another one would be of no use to him.
import type { ItemRow } from '../tables'

/** What lifts something to a level at once, and what makes a bag longer, by what using it does. */
const lifts = ['M_WingZhiSheng', 'M_FaBaoZhiSheng', 'M_ZuJiZhiSheng', 'M_YuanShenZhiSheng'] as const
const slots = ['M_AddPackage', 'M_AddStorage'] as const

/** What both sides know of a player that decides about it. */
export interface Owner {
  readonly job: number
  // for good: what is only lent can be had again
  hasFashion(id: string): boolean
  hasTitle(id: string): boolean
  hasPet(id: string): boolean
  hasSkill(id: number): boolean
  levelOf(lift: (typeof lifts)[number]): number
  /** There are no more slots to gain. */
  hasAllSlots(use: (typeof slots)[number]): boolean
  /** One lies there and waits to be used. */
  holds(id: string): boolean
}

type Rule = (who: Owner, pars: readonly (string | number)[]) => boolean
const rulesOf = <Use extends string>(uses: readonly Use[], rule: (use: Use) => Rule): Record<string, Rule> =>
  Object.fromEntries(uses.map(use => [use, rule(use)]))

/** What one is enough of, by what using it does. */
const once: Record<string, Rule> = {
  M_AddFashion: (who, [id]) => who.hasFashion(String(id)),
  M_AddTitle: (who, [id]) => who.hasTitle(String(id)),
  // those of the three jobs stand side by side
  M_LearnSkill: (who, [first]) => who.hasSkill(Number(first) + who.job),
  ...rulesOf(
    lifts,
    lift =>
      (who, [, to]) =>
        who.levelOf(lift) >= Number(to),
  ),
}
const rules = { ...once, ...rulesOf(slots, use => who => who.hasAllSlots(use)) }

/** The player has all that the thing could bring. */
export function isOwnedBy(who: Owner, thing: ItemRow | undefined): boolean {
  const { useAttr = [], useAttrPars = [], pet } = thing ?? {}
  return pet ? who.hasPet(pet) : (rules[useAttr[0] ?? '']?.(who, useAttrPars) ?? false)
}
/** The same while one waits to be used: nobody pays for a second one then. Of what is only lent each adds its days. */
export function isNeedlessTo(who: Owner, thing: ItemRow | undefined): boolean {
  if (!thing || isOwnedBy(who, thing)) return thing !== undefined
  const { itemId, useAttr = [], useAttrPars = [], pet } = thing
  const isLent = useAttr[0] === 'M_AddTitle' && useAttrPars.length > 1
  const isOneEnough = pet !== undefined || (Object.hasOwn(once, useAttr[0] ?? '') && !isLent)
  return isOneEnough && who.holds(String(itemId))
}
