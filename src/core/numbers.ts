/** The number of decimals in a number's text. */
function decimals(n: number): number {
  const [digits = '', exponent = '0'] = String(n).split('e')
  return Math.max(0, (digits.split('.')[1]?.length ?? 0) - Number(exponent))
}

const toWhole = (n: number, places: number) => Math.round(n * 10 ** places)

/** Multiplies without rounding errors: 0.35 * 100 is exactly 35. */
export function multiply(a: number, b: number): number {
  const [da, db] = [decimals(a), decimals(b)]
  return (toWhole(a, da) * toWhole(b, db)) / 10 ** (da + db)
}

/** Subtracts without rounding errors. */
export function subtract(a: number, b: number): number {
  const places = Math.max(decimals(a), decimals(b))
  return (toWhole(a, places) - toWhole(b, places)) / 10 ** places
}

/** Rounds to a number of decimals. */
export function round(n: number, places: number): number {
  return Math.round(multiply(n, 10 ** places)) / 10 ** places
}

/** Shortens an amount. It is cut, not rounded, so that it never looks like enough when it isn't. */
function shorten(n: number, unit: number, name: string, places: number): string {
  const cut = Math.trunc(multiply(n / unit, 10 ** places)) / 10 ** places
  return cut + name
}

/** Formats an amount with at most `places` decimals: 123456 is 12.34万. Amounts below `from` stay whole. */
export function amount(n: number, { from, places }: { from: number; places: number }): string {
  const size = Math.abs(n)
  if (size >= 1e8) return shorten(n, 1e8, '亿', places)
  if (size >= from) return shorten(n, 1e4, '万', places)
  return String(n)
}
