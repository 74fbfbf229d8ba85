import { MyUtils } from './MyUtils'
import { StringUtils } from './StringUtils'

/** More places than any list of the game has. */
const MOST_PLACES = 1000

export class ArrayUtils {
  /** Puts a value in the place that a message names. A list that an absurd one made huge would stop the page. */
  static put<T>(list: T[], place: number, value: T): void {
    if (Number.isInteger(place) && place >= 0 && place < MOST_PLACES) list[place] = value
  }
  /** Takes that element out of the list itself and gives it back. */
  static removeByValue<T>(list: T[], value: T): T | undefined {
    const i = list.indexOf(value)
    return i < 0 ? undefined : list.splice(i, 1)[0]
  }
  /** In place. */
  static shuffle<T>(list: T[]): T[] {
    return Object.assign(list, MyUtils.shuffle(list))
  }
  static readonly stringArr2Number = StringUtils.stringArr2Number
}

export default ArrayUtils
