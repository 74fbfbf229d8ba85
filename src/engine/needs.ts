// How a room (a folder of `src/`) uses a higher room without importing it. Its needs are declared in `src/needs/`, with
// one slot for each class of the higher room. A slot has a neutral answer for every call, until a feature of the higher
// room fills it:
//
//   needs/mapManager.ts    export const mapManager = need('world', { curMapId: () => '', ... })
//   world/map/feature.ts   export default feature({ fills: [fill(mapManager, () => MapManager.getInstance())] })
//
// An unfilled call gives the neutral answer, and logs this once. It never pretends to have succeeded.

import type { Disposer } from './Emitter'

type Calls = Record<string, (...args: never[]) => unknown>

interface Slot {
  readonly room: string
  readonly neutral: Calls
  /** The names of the calls that aren't filled yet. */
  readonly unfilled: Set<string>
}
const slots = new Map<object, Slot>()

/** Writes the log line for an unfilled call. Tests replace it. */
export const notes = { write: (line: string): void => console.info(line) }

/** Declares a slot: the calls that lower rooms need of `room`, with their neutral answers. */
export function need<T extends Calls>(room: string, neutral: T): T {
  const calls: Calls = {}
  slots.set(calls, { room, neutral, unfilled: new Set() })
  empty(calls)
  return calls as T
}

/** Returns all calls of a slot to their neutral answers. */
function empty(calls: Calls): void {
  const slot = slots.get(calls)
  if (!slot) return
  for (const [name, answer] of Object.entries(slot.neutral)) {
    let hasLogged = false
    slot.unfilled.add(name)
    calls[name] = (...args) => {
      if (!hasLogged) notes.write(`${slot.room} isn't there yet: ${name}`)
      hasLogged = true
      return answer(...args)
    }
  }
}

/** Connects a feature to a slot or hook of a lower room. The returned function, if any, disconnects it again. */
// biome-ignore lint/suspicious/noConfusingVoidType: some connections are permanent
export type Filling = () => Disposer | void

/**
 * Fills some or all calls of a slot. The source is an object or class with functions of those names, or `() => object`
 * for an object that is created on first use and has all of them.
 */
export function fill<T extends Calls>(slot: T, source: Partial<T> | (() => T)): Filling {
  return () => {
    const declared = slots.get(slot)
    if (!declared) throw new Error('only slots that `need` has made can be filled')
    const names = Object.keys(declared.neutral)
    // if the source has none of the calls, it is a function that returns the object with all of them
    const givenNames = names.filter(name => name in source)
    for (const name of givenNames.length ? givenNames : names) {
      if (!declared.unfilled.delete(name)) throw new Error(`"${name}" is filled already`)
      const target = givenNames.length ? () => source as Calls : (source as () => Calls)
      Object.assign(slot, { [name]: (...args: never[]) => target()[name]?.(...args) })
    }
    return () => empty(slot)
  }
}

/** The names of a slot's calls that aren't filled yet. */
export const unfilledCalls = (slot: object): string[] => [...(slots.get(slot)?.unfilled ?? [])]
export const roomOf = (slot: object): string | undefined => slots.get(slot)?.room

/** Returns all slots to their neutral answers. */
export function emptySlots(): void {
  for (const slot of slots.keys()) empty(slot as Calls)
}

/** Fills a slot immediately, for tests. */
export function fillNow<T extends Calls>(slot: T, source: Partial<T> | (() => T)): void {
  fill(slot, source)()
}
