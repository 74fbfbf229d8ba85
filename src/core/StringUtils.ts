const DIGITS = '零一二三四五六七八九'
const UNITS = ['', '十', '百', '千']
const GROUPS = ['', '万', '亿', '万亿']

/** A number below ten thousand in Chinese, without a leading zero. */
function chineseGroup(n: number): string {
  let text = ''
  let gap = false
  for (let power = 3; power >= 0; power--) {
    const digit = Math.floor(n / 10 ** power) % 10
    if (digit) text += (gap && text ? '零' : '') + DIGITS[digit] + UNITS[power]
    gap = !digit
  }
  return text
}

/** The most half-width letters in a name of a ranking row. A Chinese character counts as two. */
const MAX_NAME_WIDTH = 16

export class StringUtils {
  /** Whether there is no value, or an empty text. The number 0 is a value. */
  static isEmpty(value: unknown): value is undefined | null | '' {
    return value === undefined || value === null || value === ''
  }
  static isNotEmpty<T>(value: T): value is NonNullable<T> {
    return !StringUtils.isEmpty(value)
  }

  /** Fills the placeholders {0}, {1}, ... in one pass. A placeholder without a value stays. */
  static formatStr(template: string, ...values: unknown[]): string {
    return template.replace(/\{(\d+)\}/g, (whole, i) =>
      Number(i) < values.length ? String(values[i]) : whole,
    )
  }

  /** A number with leading zeros. */
  static prefixInteger(n: number | string, width: number): string {
    return String(n).padStart(width, '0')
  }

  /** The parts of the text. An empty text has none. */
  static string2Arr(text: string, separator: string): string[] {
    return text ? text.split(separator) : []
  }
  static stringArr2Number(texts: readonly string[]): number[] {
    return texts.map(Number)
  }

  static tirm(text: string): string {
    return text.trim()
  }

  /** A number in Chinese: 12 is 十二, 105 is 一百零五, 20000 is 二万. */
  static toChinesNum(n: number): string {
    let rest = Math.floor(Math.abs(n))
    if (!rest) return '零'
    let text = ''
    for (const unit of GROUPS) {
      const group = rest % 10_000
      rest = Math.floor(rest / 10_000)
      // a group with fewer than four digits is joined to a higher one by a zero: 一亿零一万
      if (group) text = (rest && group < 1000 ? '零' : '') + chineseGroup(group) + unit + text
    }
    return (n < 0 ? '负' : '') + text.replace(/^一十/, '十')
  }

  /** Shortens a player's name to the width of a ranking row. */
  static formatScrollStr(name: string): string {
    let width = 0
    let fitted = ''
    for (const letter of name) {
      width += letter > '\u00ff' ? 2 : 1
      if (width > MAX_NAME_WIDTH) return `${fitted}…`
      fitted += letter
    }
    return name
  }

  /** A query parameter of the page's address. */
  static $GET(key: string): string | undefined {
    const query = (globalThis as { location?: { search?: string } }).location?.search
    return new URLSearchParams(query ?? '').get(key) ?? undefined
  }
}
