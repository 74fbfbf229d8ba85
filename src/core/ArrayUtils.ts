import { StringUtils } from './StringUtils'

export class ArrayUtils {
  /** Takes that element out of the list itself. */
  static removeByValue<T>(list: T[], value: T): void {
    const i = list.indexOf(value)
    if (i >= 0) list.splice(i, 1)
  }
  static readonly stringArr2Number = StringUtils.stringArr2Number
}

export default ArrayUtils
