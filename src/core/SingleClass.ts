type Class<T> = new () => T

const instances = new Map<Class<SingleClass>, SingleClass>()

/** Base of the process-wide services that are made on first use. */
export abstract class SingleClass {
  static getInstance<T extends SingleClass>(this: Class<T>): T {
    let instance = instances.get(this) as T | undefined
    if (!instance) {
      instance = new this()
      // known before it starts, because its start may ask for it
      instances.set(this, instance)
      instance._init()
    }
    return instance
  }

  static destroyInstance<T extends SingleClass>(this: Class<T>): void {
    const instance = instances.get(this)
    try {
      instance?.destroy()
    } finally {
      instances.delete(this)
    }
  }

  /** The start: listeners, tables. */
  _init(): void {}
  /** The end: what `_init` and the running took is given back. */
  destroy(): void {}
}
