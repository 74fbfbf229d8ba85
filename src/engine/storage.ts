/** Stores small texts between visits. Tests, and shells without a browser's storage, provide their own. */
export interface Storage {
  get(key: string): string | null
  set(key: string, value: string): void
  remove(key: string): void
}

/** A storage that is lost when the page closes. */
export function memoryStorage(entries: Record<string, string> = {}): Storage {
  const values = new Map(Object.entries(entries))
  return {
    get: key => values.get(key) ?? null,
    set: (key, value) => void values.set(key, value),
    remove: key => void values.delete(key),
  }
}

/**
 * A storage of the browser. Values that it refuses are kept in memory for this visit: when it is full, in private
 * windows, and where cookies are forbidden. In the last case even accessing the storage throws, so it is passed as a
 * function.
 */
function browserStorage(store: () => globalThis.Storage): Storage {
  const memory = memoryStorage()
  const attempt = <T>(work: () => T): T | null => {
    try {
      return work()
    } catch {
      return null
    }
  }
  return {
    get: key => memory.get(key) ?? attempt(() => store().getItem(key)),
    set: (key, value) => {
      const isStored = attempt(() => {
        store().setItem(key, value)
        return true
      })
      if (isStored) memory.remove(key)
      else memory.set(key, value)
    },
    remove: key => {
      memory.remove(key)
      attempt(() => store().removeItem(key))
    },
  }
}

/** Values that are shared by all windows of the browser. */
export const storage: Storage = browserStorage(() => localStorage)

/** Values of this window. They survive a reload, but not the closing of the window. */
export const windowStorage: Storage = browserStorage(() => sessionStorage)

/**
 * Values of the player in this window, such as his account and server. Two players can use two windows of one browser,
 * and each keeps his own values when the page reloads. A new window starts with the latest values of any window.
 */
export const ownStorage: Storage = {
  get: key => windowStorage.get(key) ?? storage.get(key),
  set(key, value) {
    windowStorage.set(key, value)
    storage.set(key, value)
  },
  remove(key) {
    windowStorage.remove(key)
    storage.remove(key)
  },
}

/** Replaces the storages, for tests. */
export function useStorage(other: Storage, ofWindow = memoryStorage()): void {
  Object.assign(storage, other)
  Object.assign(windowStorage, ofWindow)
}
