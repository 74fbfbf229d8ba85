import './tables'
import type { Row } from '../../config/tables'
import { GameAPI } from '../../core/GameAPI'
import { rows } from '../../core/rowQueries'
import { getShenQuanSuitDataByType } from '../../items/sets/queries'
import { checkItemEnough } from '../../items/things/queries'

export type Shape = Row<'FashionTransfromCfg'>

/** Those of the player's kind. */
export const shapes = (): Shape[] =>
  rows('FashionTransfromCfg').filter(({ gender }) => gender === GameAPI.me.gender)
export const hasShape = ({ id }: Shape): boolean => GameAPI.me.clothesTransfromList.includes(Number(id))
/** How many regalia of its realm the player holds. */
export const regaliaOf = ({ realm }: Shape): number => getShenQuanSuitDataByType(realm)[0]

/** It can be had now. */
export const isDue = (shape: Shape): boolean => {
  const [[item, count] = ['', 0]] = shape.needItem
  return !hasShape(shape) && checkItemEnough(item, count) && getShenQuanSuitDataByType(shape.realm)[2] > 0
}
