import type { FamilyShopRow } from './tables'

/** The tenths of the price that a guild pays. A discount is only valid for exactly one guild level. */
export function tenthsAt({ discount = [] }: Pick<FamilyShopRow, 'discount'>, level: number): number {
  const entry = discount.find(text => Number(text.split(':')[0]) === level)
  return entry ? Number(entry.split(':')[1]) : 10
}
/** The price of an item for a guild of that level, in contribution points. */
export const priceAt = (goods: FamilyShopRow, level: number): number =>
  (goods.money * tenthsAt(goods, level)) / 10
