import type { ATT } from '../../config/ATT'
import { CritterData } from './CritterData'

type Values = Partial<Record<ATT, unknown>>

export function write(bag: CritterData, values: Values): void {
  for (const [att, value] of Object.entries(values)) bag.setValue(Number(att), value)
}

/** The attributes of a new entity. */
export function bagOf(values: Values): CritterData {
  const bag = new CritterData()
  write(bag, values)
  return bag
}
