import type { COST_MONEY_TYPE } from '../../config/enums'

/** Parses the price of frenzy, the parameter "jiHuoKbzlCost": "kind of money:price". */
export function frenzyPrice(text: string): { kind: COST_MONEY_TYPE; price: number } {
  const [kind = 0, price = 0] = text.split(':').map(Number)
  return { kind, price }
}
