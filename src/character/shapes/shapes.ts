import './tables'
import type { Row } from '../../config/tables'
import { GameAPI } from '../../core/GameAPI'
import { rows } from '../../core/rowQueries'
import { getShenQuanSuitDataByType } from '../../items/sets/queries'
import { checkItemEnough } from '../../items/things/queries'

export type Shape = Row<'FashionTransfromCfg'>

/** The shapes for the player's gender. */
export const shapes = (): Shape[] =>
  rows('FashionTransfromCfg').filter(({ gender }) => gender === GameAPI.me.gender)
export const hasShape = ({ id }: Shape): boolean => GameAPI.me.clothesTransfromList.includes(Number(id))
/** How many regalia of the shape's realm the player has. A shape needs all of them. */
export function regaliaOf({ realm }: Shape): number {
  const [count] = getShenQuanSuitDataByType(realm)
  return count
}

/** Whether the player can unlock the shape now. */
export const isDue = (shape: Shape): boolean => {
  const [[item, count] = ['', 0]] = shape.needItem
  // the level of the realm's weakest regalia: 0 while one is missing
  const [, , lowestLevel] = getShenQuanSuitDataByType(shape.realm)
  return !hasShape(shape) && checkItemEnough(item, count) && lowestLevel > 0
}
