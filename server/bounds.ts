/** How long something from a client may be. */
export interface Bounds {
  /** Characters in each text. */
  text: number
  /** Entries of its lists, all together. */
  entries: number
}

/** What nearly all requests keep to. A feature that needs more says so in its `bounds`. */
export const usual: Bounds = { text: 100, entries: 200 }

/** Whether a value, with all that is in it, keeps to its bounds. */
export function fits(value: unknown, { text, entries }: Bounds = usual): boolean {
  let left = entries
  const isFine = (part: unknown): boolean => {
    if (typeof part === 'string' || part instanceof Uint8Array) return part.length <= text
    if (Array.isArray(part)) left -= part.length
    if (left < 0) return false
    return typeof part !== 'object' || part === null || Object.values(part).every(isFine)
  }
  return isFine(value)
}
