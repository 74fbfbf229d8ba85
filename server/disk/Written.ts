import { isObject, isTable, nameOf, partsOf, split } from './rows'
import type { FullRow } from './StoreFile'

/**
 * What a value was: its keys and plain values, one after the other, since comparing along a list is nearly twice as fast
 * as with a second object.
 */
type Trace = readonly unknown[]
/** Of an entry's parts by their names, and of its plain values without one. */
type Traces = Map<string | undefined, Trace>

/** How a list and an object begin, and how an object ends. */
const [LIST, OBJECT, END] = [Symbol('list'), Symbol('object'), Symbol('end')]

/** What stands in the file. */
export class Written {
  readonly #tables = new Map<string, Map<string, Traces>>()

  /** Takes up what was read or written just now. */
  note(rows: readonly FullRow[]): void {
    for (const { table: name, id, value } of rows) {
      const [table, part] = split(name)
      const entries = this.#tables.get(table) ?? new Map<string, Traces>()
      const traces: Traces = entries.get(id) ?? new Map()
      if (value === undefined) traces.delete(part)
      else traces.set(part, traceOf(value))
      if (traces.size) entries.set(id, traces)
      else entries.delete(id)
      this.#tables.set(table, entries)
    }
  }

  /** The rows that are not written yet as they are now; those without a value are to go. */
  changed(kept: object): FullRow[] {
    const rows: FullRow[] = []
    for (const table of new Set([...Object.keys(kept), ...this.#tables.keys()])) {
      const value = (kept as Record<string, unknown>)[table]
      const now = isTable(value) ? value : { '': value }
      const entries = this.#tables.get(table)
      let gone = 0
      for (const traces of entries?.values() ?? []) gone += traces.size
      for (const id in now) {
        const traces = entries?.get(id)
        for (const [part, value] of partsOf(now[id])) {
          const trace = traces?.get(part)
          if (trace) gone--
          if (!trace || !isAs(value, trace))
            rows.push({ table: nameOf(table, part), id, value, text: JSON.stringify(value) })
        }
      }
      if (!gone) continue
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
  const add = (value: unknown): void => {
    if (!isObject(value)) trace.push(value)
    else if (Array.isArray(value)) {
      trace.push(LIST, value.length)
      for (const part of value) add(part)
    } else {
      trace.push(OBJECT)
      for (const key in value)
        if (value[key] !== undefined) {
          trace.push(key)
          add(value[key])
        }
      trace.push(END)
    }
  }
  add(value)
  return trace
}

/** How far `follow` has come. */
let at = 0

/** Whether a value is still what it was. All that is kept goes through here twice a second, so it is written for speed. */
function isAs(value: unknown, trace: Trace): boolean {
  at = 0
  return isObject(value) ? follow(value, trace) : trace[0] === value
}
function follow(value: Record<string, unknown>, trace: Trace): boolean {
  if (Array.isArray(value)) {
    if (trace[at++] !== LIST || trace[at++] !== value.length) return false
    for (let i = 0; i < value.length; i++) {
      const part = value[i]
      if (isObject(part) ? !follow(part, trace) : trace[at++] !== part) return false
    }
    return true
  }
  if (trace[at++] !== OBJECT) return false
  for (const key in value) {
    const part = value[key]
    if (part === undefined) continue
    if (trace[at++] !== key) return false
    if (isObject(part) ? !follow(part, trace) : trace[at++] !== part) return false
  }
  return trace[at++] === END
}
