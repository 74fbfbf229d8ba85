// The rows of insurance (投保) for equipment slots, by container and slot.

interface InsuranceRow {
  /** The slot. */
  place: number
  /** The most losses that can be covered at a time. */
  max: number
  /** The least `itemLv` of the piece worn in the slot. */
  needLevel: number
  /** The price for covering one loss, in unbound charms (灵符). */
  needPrice: number
}

declare module '../../config/tables' {
  interface Tables {
    EquipTouBaoCfg: InsuranceRow
  }
}

export type { InsuranceRow }
