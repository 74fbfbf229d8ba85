type Class<T> = new () => T

const instances = new Map<Class<SingleClass>, SingleClass>()

/** Base class of global services that are created on first use. */
export abstract class SingleClass {
  /** The service. The first call creates it. */
  static getInstance<T extends SingleClass>(this: Class<T>): T {
    let instance = instances.get(this) as T | undefined
    if (!instance) {
      instance = new this()
      // registered before `_init`, because that may ask for the instance
      instances.set(this, instance)
      instance._init()
    }
    return instance
  }

  /** Ends the service. The next `getInstance` creates a new one. */
  static destroyInstance<T extends SingleClass>(this: Class<T>): void {
    const instance = instances.get(this)
    try {
      instance?.destroy()
    } finally {
      instances.delete(this)
    }
  }

  /** Called once after the service is created: sets up listeners and tables. */
  _init(): void {}
  /** Called when the service ends: releases all that it holds. */
  destroy(): void {}
}
