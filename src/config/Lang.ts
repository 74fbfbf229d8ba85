import { activities } from './lang/activities'
import { combat } from './lang/combat'
import { common } from './lang/common'
import { contests } from './lang/contests'
import { forging } from './lang/forging'
import { growth } from './lang/growth'
import { items } from './lang/items'
import { log } from './lang/log'
import { offers } from './lang/offers'
import { social } from './lang/social'

/**
 * The built-in texts. "%s" and "%d" are placeholders that are filled in order. The tags for colours, underlines, line
 * breaks and icons are those of rich text.
 */
export const Lang = {
  ...common,
  ...log,
  ...items,
  ...forging,
  ...growth,
  ...social,
  ...combat,
  ...offers,
  ...activities,
  ...contests,
} as const

/**
 * The text of a key that is put together at run time, such as "pc_pkname" and the number of an attack mode. Empty if
 * there is none.
 */
export function langOf(key: string): string {
  const text = Object.hasOwn(Lang, key) ? Lang[key as keyof typeof Lang] : ''
  return typeof text === 'string' ? text : ''
}

/** Fills "%s" and "%d" in order, in one pass. Placeholders without a value stay. */
export function format(text: string, ...values: unknown[]): string {
  let index = 0
  return text.replace(/%[sd]/g, placeholder =>
    index < values.length ? String(values[index++]) : placeholder,
  )
}
