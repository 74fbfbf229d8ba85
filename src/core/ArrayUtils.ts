import { MyUtils } from './MyUtils'
import { StringUtils } from './StringUtils'

/** The upper limit for an index that comes from outside: no list of the game is this long. */
const MAX_LENGTH = 1000

export class ArrayUtils {
  /**
   * Sets the element at an index that a message names. Absurd indexes are ignored: a huge list would freeze the page.
   */
  static put<T>(list: T[], index: number, value: T): void {
    if (Number.isInteger(index) && index >= 0 && index < MAX_LENGTH) list[index] = value
  }
  /** Removes the first such element from the list itself, and returns it. */
  static removeByValue<T>(list: T[], value: T): T | undefined {
    const i = list.indexOf(value)
    return i < 0 ? undefined : list.splice(i, 1)[0]
  }
  /** Shuffles the list itself. */
  static shuffle<T>(list: T[]): T[] {
    return Object.assign(list, MyUtils.shuffle(list))
  }
  static readonly stringArr2Number = StringUtils.stringArr2Number
}

export default ArrayUtils
