import type { ATT } from '../../config/ATT'
import { CritterData } from './CritterData'

type Values = Partial<Record<ATT, unknown>>

/** Writes several attributes into a bag. */
export function write(bag: CritterData, values: Values): void {
  for (const [att, value] of Object.entries(values)) bag.setValue(Number(att), value)
}

/** A new bag with these attributes. */
export function bagOf(values: Values): CritterData {
  const bag = new CritterData()
  write(bag, values)
  return bag
}
