import type { Row } from '../../config/tables'
import { GameAPI } from '../../core/GameAPI'
import { all, first, type Id, rows } from '../../core/rowQueries'

export function getFashionDataByItemId(itemid: Id) {
  return first('FashionCfg', { itemid })
}
/** The pieces of a set. */
export enum SuitPart {
  WEAPON = 1,
  CLOTHES = 2,
  TITLE = 3,
}
/** The columns with the ids of the pieces. */
const suitColumns = {
  [SuitPart.WEAPON]: 'weapon',
  [SuitPart.CLOTHES]: 'cloth',
  [SuitPart.TITLE]: 'title',
} as const
/** The lowest star of the set's pieces. A missing piece counts as 0. */
export function suitLevel({ weapon, cloth, title }: Row<'FashionSuitCfg'>): number {
  const { fashionMap, titleList } = GameAPI.me
  return Math.min(
    fashionMap[cloth]?.fashion_star ?? 0,
    fashionMap[weapon]?.fashion_star ?? 0,
    titleList[title]?.star ?? 0,
  )
}
/**
 * The sets that a piece belongs to. If there are several, only the highest one counts for which the player has enough
 * stars.
 */
export function getFashionSuit(itemId: Id, part: SuitPart) {
  const suits = all('FashionSuitCfg', { [suitColumns[part]]: itemId })
  if (suits.length < 2) return suits
  const reached = suits.filter(suit => Number(suit.level) <= suitLevel(suit))
  const highest = Math.max(...reached.map(({ level }) => Number(level)))
  return reached.filter(({ level }) => Number(level) === highest)
}
const transformIds = new Set<unknown>()
/** Whether a model is a shape that players can take on. The ids are cached, since this runs for every figure. */
export function checkIsTransform(res: unknown): boolean {
  if (!transformIds.size) for (const row of rows('FashionTransfromCfg')) transformIds.add(row.res)
  return transformIds.has(res)
}
