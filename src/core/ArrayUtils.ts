import { MyUtils } from './MyUtils'
import { StringUtils } from './StringUtils'

export class ArrayUtils {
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
