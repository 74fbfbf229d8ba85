// What stays with whoever has used it once: a dress, a title, a skill. Another one would be of no use to him.
import type { ItemRow } from '../tables'

/** What both sides know of a player that decides about it. */
export interface Owner {
  readonly job: number
  // for good: what is only lent can be had again
  hasFashion(id: string): boolean
  hasTitle(id: string): boolean
  hasPet(id: string): boolean
  hasSkill(id: number): boolean
  /** It has come at least that far with what grows by using such a thing. */
  hasReached(use: string, level: number): boolean
}

type Rule = (who: Owner, pars: readonly (string | number)[]) => boolean
const lifted =
  (use: string): Rule =>
  (who, [, to]) =>
    who.hasReached(use, Number(to))
const grown =
  (use: string): Rule =>
  who =>
    who.hasReached(use, 0)

/** What one is enough of, by what using it does. */
const once: Record<string, Rule> = {
  M_AddFashion: (who, [id]) => who.hasFashion(String(id)),
  M_AddTitle: (who, [id]) => who.hasTitle(String(id)),
  // those of the three jobs stand side by side
  M_LearnSkill: (who, [first]) => who.hasSkill(Number(first) + who.job),
  M_WingZhiSheng: lifted('M_WingZhiSheng'),
  M_FaBaoZhiSheng: lifted('M_FaBaoZhiSheng'),
  M_ZuJiZhiSheng: lifted('M_ZuJiZhiSheng'),
  M_YuanShenZhiSheng: lifted('M_YuanShenZhiSheng'),
}
const rules: Record<string, Rule> = {
  ...once,
  M_AddPackage: grown('M_AddPackage'),
  M_AddStorage: grown('M_AddStorage'),
}

/** The player has all that the thing could bring. */
export function isOwnedBy(who: Owner, thing: ItemRow | undefined): boolean {
  const { useAttr = [], useAttrPars = [], pet } = thing ?? {}
  return pet ? who.hasPet(pet) : (rules[useAttr[0] ?? '']?.(who, useAttrPars) ?? false)
}
/** While one waits to be used, another is of no use. Of what is only lent each adds its days. */
export const isOneEnough = ({ useAttr = [], useAttrPars = [], pet }: ItemRow): boolean =>
  pet !== undefined ||
  (Object.hasOwn(once, useAttr[0] ?? '') && !(useAttr[0] === 'M_AddTitle' && useAttrPars.length > 1))
