// What the last visit read on its way into the world is loaded again while the player still looks at the first picture.
// Files are named by their content: one that has changed since is another file, and comes when it is asked for.
import { assets } from '../../engine/assets'
import { storage } from '../../engine/storage'

const KEY = 'wayIn'
const files = new Set<string>()

/** A file that was needed before the world. */
export function noteFile(url: string): void {
  if (files.size !== files.add(url).size) storage.set(KEY, JSON.stringify([...files]))
}

export function loadAhead(): void {
  try {
    const known: unknown = JSON.parse(storage.get(KEY) ?? '[]')
    if (Array.isArray(known)) for (const url of known) assets.expect(String(url))
  } catch {
    // whoever wrote that: it only saves time
  }
}
