/** Small texts kept between runs. Tests and shells without a browser store hand in their own. */
export interface Storage {
  get(key: string): string | null
  set(key: string, value: string): void
  remove(key: string): void
}

export function memoryStorage(entries: Record<string, string> = {}): Storage {
  const kept = new Map(Object.entries(entries))
  return {
    get: key => kept.get(key) ?? null,
    set: (key, value) => void kept.set(key, value),
    remove: key => void kept.delete(key),
  }
}

/**
 * The browser's store; what it refuses is remembered for this run: when it is full, in private windows, and where cookies
 * are forbidden, so that already its name throws.
 */
function pageStorage(): Storage {
  const memory = memoryStorage()
  const attempt = <T>(work: () => T): T | null => {
    try {
      return work()
    } catch {
      return null
    }
  }
  return {
    get: key => memory.get(key) ?? attempt(() => localStorage.getItem(key)),
    set: (key, value) => {
      const isKept = attempt(() => {
        localStorage.setItem(key, value)
        return true
      })
      if (isKept) memory.remove(key)
      else memory.set(key, value)
    },
    remove: key => {
      memory.remove(key)
      attempt(() => localStorage.removeItem(key))
    },
  }
}

export const storage: Storage = pageStorage()

/** Puts another store in place, for tests. */
export function useStorage(other: Storage): void {
  Object.assign(storage, other)
}
