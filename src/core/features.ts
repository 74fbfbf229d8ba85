import type { Disposer } from '../engine/Emitter'
import { guard } from '../engine/faults'
import type { Command } from './CmdUtils'
import type { EventType } from './EventType'
import { EventUtils } from './EventUtils'
import type { Feature, Moment } from './feature'
import { GameAPI } from './GameAPI'

type MomentArgs<M extends Moment> = Parameters<NonNullable<Feature[M]>>
type Handler = (result: number, message: unknown) => void

/** The steps of a login. A feature that is loaded later goes through them when it is added. */
const steps: readonly Moment[] = ['prepared', 'looks', 'record', 'loggedIn', 'entered', 'ready', 'resumed']

/** All features that have been loaded, in the order of their rooms. */
class Features {
  readonly #all = new Set<Feature>()
  readonly #handlers = new Map<number, Handler>()
  readonly #commands = new Map<string, (list: Command) => void>()
  /** The lists that `parts` returns, by name. They are kept, since some are read hundreds of times in a moment. */
  readonly #parts = new Map<keyof Feature, readonly unknown[]>()
  /** Functions that empty the slots which the features have filled, and end their subscriptions. */
  readonly #ends: Disposer[] = []
  /** The arguments of the steps of this login that have already run. */
  readonly #pastSteps = new Map<Moment, unknown[]>()
  /** Callbacks that wait until all features are loaded. Null once they are. */
  #waiting: (() => void)[] | null = null

  /** Adds features, except those that were added before. */
  add(...added: readonly Feature[]): void {
    const fresh = added
      .flatMap(feature => [...(feature.parts ?? []), feature])
      .filter(feature => !this.#all.has(feature))
    // the lists lack the new features
    this.#parts.clear()
    for (const feature of fresh) {
      this.#all.add(feature)
      for (const fillSlot of feature.fills ?? []) this.#ends.push(fillSlot() ?? (() => {}))
      for (const [id, run] of Object.entries(feature.messages ?? {}))
        this.#addHandler(id, (result, message) => {
          if (result === 0 && message) (run as (message: unknown) => void)(message)
        })
      for (const [id, run] of Object.entries(feature.results ?? {})) this.#addHandler(id, run as Handler)
      for (const [name, run] of Object.entries(feature.commands ?? {})) addUnique(this.#commands, name, run)
      // message ids are numbers on the bus
      for (const [event, run] of Object.entries(feature.events ?? {}))
        this.#ends.push(EventUtils.instance.on(Number(event) || (event as EventType), run as () => void))
      if (GameAPI.selfData) Object.assign(GameAPI.selfData, feature.keeps?.())
    }
    for (const [moment, args] of this.#pastSteps) runStepOf(fresh, moment, args)
  }

  #addHandler(id: string, handler: Handler): void {
    addUnique(this.#handlers, Number(id), handler)
  }

  /** The parts that the loaded features have declared under a name of `Feature`. */
  parts<K extends keyof Feature>(name: K): readonly NonNullable<Feature[K]>[] {
    let found = this.#parts.get(name) as NonNullable<Feature[K]>[] | undefined
    if (!found) {
      found = []
      for (const { [name]: part } of this.#all) if (part) found.push(part as NonNullable<Feature[K]>)
      this.#parts.set(name, found)
    }
    return found
  }
  /** The handler of a server message, if a feature has declared one. */
  handler(id: number): Handler | undefined {
    return this.#handlers.get(id)
  }
  /** The function that runs a command, if a feature has declared it. */
  command(name: string): ((list: Command) => void) | undefined {
    return this.#commands.get(name)
  }

  /** Runs a step of all features. An error in one feature doesn't stop the others. */
  runStep<M extends Moment>(moment: M, ...args: MomentArgs<M>): void {
    if (moment === 'ended') this.#pastSteps.clear()
    if (steps.includes(moment)) this.#pastSteps.set(moment, args)
    runStepOf([...this.#all], moment, args)
  }

  // ---- features that are loaded while the player is in the world already ----

  /** Whether some features are still being loaded. A message without a handler may be for one of them. */
  get areLoading(): boolean {
    return this.#waiting !== null
  }
  /** Called before the first features are added, if others follow later. */
  expectMore(): void {
    this.#waiting ??= []
  }
  /** Runs the callback once all features are loaded: immediately, or later. */
  whenLoaded(run: () => void): void {
    if (this.#waiting) this.#waiting.push(run)
    else run()
  }
  /** Called when all features have been added: runs the callbacks that have waited for them. */
  noteAllLoaded(): void {
    const waiting = this.#waiting ?? []
    this.#waiting = null
    for (const run of waiting) guard(run)
  }

  /** Removes all features, for tests. */
  reset(): void {
    this.#all.clear()
    this.#parts.clear()
    this.#handlers.clear()
    this.#commands.clear()
    for (const end of this.#ends.splice(0)) end()
    this.#pastSteps.clear()
    this.#waiting = null
  }
}

function addUnique<K, V>(map: Map<K, V>, key: K, value: V): void {
  if (map.has(key)) throw new Error(`two features answer to ${key}`)
  map.set(key, value)
}

function runStepOf(list: readonly Feature[], moment: Moment, args: unknown[]): void {
  for (const feature of list)
    guard(() => (feature[moment] as ((...args: unknown[]) => void) | undefined)?.(...args))
}

/** All features that have been loaded, and what they have declared. */
export const features = new Features()
