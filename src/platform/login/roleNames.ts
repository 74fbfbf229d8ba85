import { DataManager } from '../../config/DataManager'
import { MyUtils } from '../../core/MyUtils'

const oneOf = (words: readonly string[]): string => words[MyUtils.randomNum(0, words.length - 1)] ?? ''
const filled = <R>(rows: readonly R[] | undefined, column: (row: R) => string): string[] =>
  (rows ?? []).map(column).filter(word => word !== '')

/** A name for a man or a woman: a surname with a given name, or a whole one. Empty while the tables are away. */
export function randomName(isMan: boolean): string {
  const given = isMan ? ('man' as const) : ('woman' as const)
  if (MyUtils.randomNum(0, 1)) {
    const parts = DataManager.getDatas('UserName1Data')
    return oneOf(filled(parts, row => row.firstName)) + oneOf(filled(parts, row => row[given]))
  }
  const column = MyUtils.randomNum(0, 1) ? ('common' as const) : given
  return oneOf(filled(DataManager.getDatas('UserName2Data'), row => row[column]))
}
