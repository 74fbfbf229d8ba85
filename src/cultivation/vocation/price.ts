import type { COST_MONEY_TYPE } from '../../config/enums'

/** What frenzy costs, by the parameter "jiHuoKbzlCost": the kind of money, and how much. */
export function frenzyPrice(text: string): { kind: COST_MONEY_TYPE; price: number } {
  const [kind = 0, price = 0] = text.split(':').map(Number)
  return { kind, price }
}
