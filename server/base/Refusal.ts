import { table } from '../../content/tables'

/** Says no to a request. The reason is a row of `ErrorCfg`, whose text the player reads. */
export class Refusal extends Error {
  readonly code: number
  readonly params: readonly string[]

  constructor(reason: string | number, ...params: (string | number)[]) {
    super(String(reason))
    this.code = typeof reason === 'number' ? reason : codeOf(reason)
    this.params = params.map(String)
  }
}

let codes: Map<string, number> | undefined

export function codeOf(reason: string): number {
  codes ??= new Map(table('ErrorCfg').map(row => [row.id, row.code ?? 0]))
  const code = codes.get(reason)
  if (!code) throw new TypeError(`ErrorCfg has no row "${reason}" with a code`)
  return code
}

/** What comes of something, or nothing where it is refused. */
export function attempt<T>(work: () => T): T | undefined {
  try {
    return work()
  } catch (error) {
    if (error instanceof Refusal) return undefined
    throw error
  }
}

/** Does it for each. What is refused for one keeps nothing from the others, and the first reason is told at the end. */
export function forEachOf<T>(all: Iterable<T>, work: (one: T) => void): void {
  let trouble: unknown
  for (const one of all)
    try {
      work(one)
    } catch (error) {
      trouble ??= error
    }
  if (trouble) throw trouble
}

/** Several things at once: refuses only when none of them can be done, or there are none. */
export function doWhatOneCan(deeds: readonly (() => void)[], none: string): void {
  const refusals: Refusal[] = []
  for (const deed of deeds)
    try {
      deed()
    } catch (error) {
      if (!(error instanceof Refusal)) throw error
      refusals.push(error)
    }
  if (refusals.length === deeds.length) throw refusals[0] ?? new Refusal(none)
}
