import { DataManager } from '../../config/DataManager'
import { MyUtils } from '../../core/MyUtils'

const randomWord = (words: readonly string[]): string => words[MyUtils.randomNum(0, words.length - 1)] ?? ''
const filled = <R>(rows: readonly R[] | undefined, column: (row: R) => string): string[] =>
  (rows ?? []).map(column).filter(word => word !== '')

/** A random name for a man or a woman: surname and given name, or a nickname. Empty until the tables are loaded. */
export function randomName(isMan: boolean): string {
  const gender = isMan ? ('man' as const) : ('woman' as const)
  if (MyUtils.randomNum(0, 1)) {
    const parts = DataManager.getDatas('UserName1Data')
    return randomWord(filled(parts, row => row.firstName)) + randomWord(filled(parts, row => row[gender]))
  }
  const column = MyUtils.randomNum(0, 1) ? ('common' as const) : gender
  return randomWord(filled(DataManager.getDatas('UserName2Data'), row => row[column]))
}
