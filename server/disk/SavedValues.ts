import { isObject, isTable, nameOf, partsOf, splitName } from './rows'
import type { FullRow } from './StoreFile'

/**
 * A saved value as a flat list of its shapes and plain values. Comparing with a list is nearly twice as fast as
 * comparing with a second object.
 */
type Trace = readonly unknown[]
/** The traces of an entry's rows, by the name of the part. The row with the plain values has no name. */
type Traces = Map<string | undefined, Trace>

/** Marks the beginning of a list in a trace. */
const LIST = Symbol('list')

/** Remembers what is in the file, and finds what has changed since. */
export class SavedValues {
  readonly #tables = new Map<string, Map<string, Traces>>()

  /** Notes rows that were just read or written. */
  note(rows: readonly FullRow[]): void {
    for (const { table: name, id, value } of rows) {
      const [table, part] = splitName(name)
      const entries = this.#tables.get(table) ?? new Map<string, Traces>()
      const traces: Traces = entries.get(id) ?? new Map()
      if (value === undefined) traces.delete(part)
      else traces.set(part, traceOf(value))
      if (traces.size) entries.set(id, traces)
      else entries.delete(id)
      this.#tables.set(table, entries)
    }
  }

  /**
   * The rows that differ from the file. Those without a value must be deleted. Entries for which `isUnchanged` returns
   * true aren't compared.
   */
  changed(kept: object, isUnchanged = (_table: string, _id: string): boolean => false): FullRow[] {
    const rows: FullRow[] = []
    for (const table of new Set([...Object.keys(kept), ...this.#tables.keys()])) {
      const content = (kept as Record<string, unknown>)[table]
      // a single value, such as a counter, is saved as an entry without an id
      const now = isTable(content) ? content : { '': content }
      const entries = this.#tables.get(table)
      // saved rows that aren't found in the current data
      let missing = 0
      for (const traces of entries?.values() ?? []) missing += traces.size
      for (const id in now) {
        const traces = entries?.get(id)
        if (traces && isUnchanged(table, id)) {
          missing -= traces.size
          continue
        }
        for (const [part, value] of partsOf(now[id])) {
          const trace = traces?.get(part)
          if (trace) missing--
          if (!trace || follow(value, trace, 0) === OTHER)
            rows.push({ table: nameOf(table, part), id, value, text: JSON.stringify(value) })
        }
      }
      // the usual case: nothing was removed
      if (!missing) continue
      for (const [id, traces] of entries ?? []) {
        const parts = new Set([...partsOf(now[id])].map(([part]) => part))
        for (const part of traces.keys())
          if (!parts.has(part))
            rows.push({ table: nameOf(table, part), id, value: undefined, text: undefined })
      }
    }
    return rows
  }
}

function traceOf(value: unknown): Trace {
  const trace: unknown[] = []
  add(trace, value)
  return trace
}
function add(trace: unknown[], value: unknown): void {
  if (!isObject(value)) trace.push(value)
  else if (Array.isArray(value)) {
    trace.push(LIST, value.length)
    for (const part of value) add(trace, part)
  } else {
    const keys = Object.keys(value).filter(key => value[key] !== undefined)
    trace.push(shapeOf(keys))
    for (const key of keys) add(trace, value[key])
  }
}

/** The keys of an object. Records of the same kind share one shape. */
class Shape {
  /** Whether the keys are numbers (they come first in an object), or there are none yet. */
  readonly isNumbered: boolean
  constructor(readonly keys: readonly string[]) {
    this.isNumbered = /^\d/.test(keys[0] ?? '0')
  }
}
let last = new Shape([])
function shapeOf(keys: readonly string[]): Shape {
  // neighbouring records of a list usually have the same keys
  if (keys.length !== last.keys.length || keys.some((key, i) => key !== last.keys[i])) last = new Shape(keys)
  return last
}

/** The result of a comparison that found a difference. */
const OTHER = -1

/**
 * Compares a value with a trace from a position on. Returns the position behind the value, or `OTHER` if they differ.
 * It is written for speed, since it compares all active data twice a second.
 */
function follow(value: unknown, trace: Trace, position: number): number {
  if (isObject(value)) return followParts(value, trace, position)
  return trace[position] === value ? position + 1 : OTHER
}

function followParts(value: Record<string, unknown>, trace: Trace, from: number): number {
  const shape = trace[from]
  let position = from + 1
  if (Array.isArray(value)) {
    if (shape !== LIST || trace[position++] !== value.length) return OTHER
    for (let i = 0; i < value.length && position !== OTHER; i++) position = follow(value[i], trace, position)
    return position
  }
  if (!(shape instanceof Shape)) return OTHER
  if (shape.isNumbered) return followNumbered(value, shape.keys, trace, position)
  const { keys } = shape
  let i = 0
  for (const key in value) {
    const part = value[key]
    // an unchanged plain value, which most are: this needs no call
    if (keys[i] === key && trace[position] === part) {
      i++
      position++
      continue
    }
    // a trace leaves out keys without a value
    if (part === undefined) continue
    if (keys[i++] !== key || !isObject(part)) return OTHER
    position = followParts(part, trace, position)
    if (position === OTHER) return OTHER
  }
  return i === keys.length ? position : OTHER
}

/** Compares an object with numeric keys. This separate loop makes the one for other objects twice as fast. */
function followNumbered(
  value: Record<string, unknown>,
  keys: readonly string[],
  trace: Trace,
  from: number,
): number {
  let position = from
  let i = 0
  for (const key of Object.keys(value)) {
    const part = value[key]
    if (part === undefined) continue
    if (keys[i++] !== key) return OTHER
    position = follow(part, trace, position)
    if (position === OTHER) return OTHER
  }
  return i === keys.length ? position : OTHER
}
