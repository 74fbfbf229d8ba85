/** Size limits for a request. */
export interface Bounds {
  /** Characters in each text. */
  text: number
  /** Entries in all its lists together. */
  entries: number
  /** The request contains free text that a player writes. */
  isSpeech?: true
  /** Duplicates in its lists count: an item is listed as often as it is wanted. */
  isCounted?: true
}

/** The limits for most requests: a list can name all items of a bag. Features declare others in their `bounds`. */
export const defaultBounds: Bounds = { text: 100, entries: 240 }

/** Whether a value and everything inside it is within the bounds. */
export function fits(value: unknown, { text, entries }: Bounds = defaultBounds): boolean {
  let left = entries
  const isFine = (part: unknown): boolean => {
    if (typeof part === 'string' || part instanceof Uint8Array) return part.length <= text
    if (Array.isArray(part)) left -= part.length
    if (left < 0) return false
    return typeof part !== 'object' || part === null || Object.values(part).every(isFine)
  }
  return isFine(value)
}

/** Removes duplicates from lists of texts, which are ids of people and items. */
export function withoutDuplicates<T>(body: T): T {
  for (const [key, part] of Object.entries(body ?? {}))
    if (Array.isArray(part) && typeof part[0] === 'string')
      Object.assign(body as object, { [key]: [...new Set(part)] })
  return body
}

/** Names that every object has: "constructor", "__proto__" and so on. */
const builtIn = new Set(Object.getOwnPropertyNames(Object.prototype))

/**
 * Replaces texts such as "constructor" in a request by texts that are no id. The server looks up ids of clients in
 * objects, where a built-in name would find something.
 */
export function replaceBuiltInNames<T>(value: T): T {
  if (typeof value === 'string') return (builtIn.has(value) ? `?${value}` : value) as T
  if (typeof value === 'object' && value !== null && !(value instanceof Uint8Array))
    for (const [key, part] of Object.entries(value)) {
      const tamed = replaceBuiltInNames(part)
      if (tamed !== part) Object.assign(value, { [key]: tamed })
    }
  return value
}
