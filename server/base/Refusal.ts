import { table } from '../../content/tables'

/** Thrown to refuse a request. The reason is a row of `ErrorCfg`, whose text the player reads. */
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

/** The code by which clients find the text of an `ErrorCfg` row. */
export function codeOf(reason: string): number {
  codes ??= new Map(table('ErrorCfg').map(row => [row.id, row.code ?? 0]))
  const code = codes.get(reason)
  if (!code) throw new TypeError(`ErrorCfg has no row "${reason}" with a code`)
  return code
}

/** The result of `work`, or `undefined` if it throws a `Refusal`. */
export function attempt<T>(work: () => T): T | undefined {
  try {
    return work()
  } catch (error) {
    if (error instanceof Refusal) return undefined
    throw error
  }
}

/** Runs `work` for every item, even if it fails for some. The first error is thrown at the end. */
export function tryForEach<T>(items: Iterable<T>, work: (item: T) => void): void {
  let firstError: unknown
  for (const item of items)
    try {
      work(item)
    } catch (error) {
      firstError ??= error
    }
  if (firstError) throw firstError
}

/** Runs all actions. Throws only if all of them are refused, or with the reason `none` if there are no actions. */
export function doAllPossible(actions: readonly (() => void)[], none: string): void {
  const refusals: Refusal[] = []
  for (const action of actions)
    try {
      action()
    } catch (error) {
      if (!(error instanceof Refusal)) throw error
      refusals.push(error)
    }
  if (refusals.length === actions.length) throw refusals[0] ?? new Refusal(none)
}
