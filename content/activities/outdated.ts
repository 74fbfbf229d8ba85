// What is of no use once its activity is over, with what comes in its place to whoever gets it only then.

import { LUCKY_BAG } from '../events/newYear'
import { purses, type Thing } from './plan'

const replaced: Readonly<Record<string, Thing>> = { [LUCKY_BAG]: purses(1) }

export function inItsPlace<T extends readonly [string, number, ...unknown[]]>(thing: T): T | Thing {
  const [id, count] = thing
  const [other, each] = replaced[id] ?? []
  return other === undefined || each === undefined ? thing : [other, each * count]
}
