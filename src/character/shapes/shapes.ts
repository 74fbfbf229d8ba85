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
export const regaliaOf = ({ realm }: Shape): number => getShenQuanSuitDataByType(realm)[0]

/** Whether the player can unlock the shape now. */
export const isDue = (shape: Shape): boolean => {
  const [[item, count] = ['', 0]] = shape.needItem
  return !hasShape(shape) && checkItemEnough(item, count) && getShenQuanSuitDataByType(shape.realm)[2] > 0
}
