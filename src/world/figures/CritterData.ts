import type { ATT } from '../../config/ATT'

/**
 * The attributes of a figure. The data itself reports no changes: a change that must have effects has to be written
 * through the figure, which stores it here.
 */
export class CritterData {
  readonly #values = new Map<ATT, unknown>()

  /** A copy of all attributes. */
  entries(): ReadonlyMap<ATT, unknown> {
    return new Map(this.#values)
  }

  setValue(att: ATT, value: unknown): void {
    this.#values.set(att, value)
  }

  /** The value as it was stored; the caller states its type. */
  getValue<T = unknown>(att: ATT): T | undefined
  getValue<T>(att: ATT, fallback: T): T
  getValue(att: ATT, fallback?: unknown): unknown {
    return this.#values.get(att) ?? fallback
  }

  getNumber(att: ATT): number {
    return Number(this.#values.get(att)) || 0
  }

  getString(att: ATT): string {
    return String(this.#values.get(att) ?? '')
  }

  getBoolen(att: ATT): boolean {
    return Boolean(this.#values.get(att))
  }
}

type Values = Partial<Record<ATT, unknown>>

/** Writes several attributes into the data of a figure. */
export function write(data: CritterData, values: Values): void {
  for (const [att, value] of Object.entries(values)) data.setValue(Number(att), value)
}

/** New data with these attributes. */
export function dataOf(values: Values): CritterData {
  const data = new CritterData()
  write(data, values)
  return data
}
