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
/**
 * The sets that a piece belongs to. If there are several, only the highest one counts for which the player has enough
 * stars.
 */
export function getFashionSuit(itemId: Id, part: SuitPart) {
  const suits = all('FashionSuitCfg', { [suitColumns[part]]: itemId })
  if (suits.length < 2) return suits
  const { fashionMap, titleList } = GameAPI.me
  const reached = suits.filter(row => {
    const stars = [
      fashionMap[row.cloth]?.fashion_star ?? 0,
      fashionMap[row.weapon]?.fashion_star ?? 0,
      titleList[row.title]?.star ?? 0,
    ]
    return Number(row.level) <= Math.min(...stars)
  })
  const highest = Math.max(...reached.map(({ level }) => Number(level)))
  return reached.filter(({ level }) => Number(level) === highest)
}
const transformIds = new Set<unknown>()
/** Whether a model is a shape that players can take on. The ids are cached, since this runs for every figure. */
export function checkIsTransform(res: unknown): boolean {
  if (!transformIds.size) for (const row of rows('FashionTransfromCfg')) transformIds.add(row.res)
  return transformIds.has(res)
}
