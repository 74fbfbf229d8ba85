// Boxes from which one chooses, and those that cost something to open. The server reads them by the same rules.
import { ZIXUANXIANG } from '../../config/constants'
import { COST_MONEY_TYPE, type JOB } from '../../config/enums'
import type { ItemRow } from '../tables'

export interface Thing {
  id: string
  count: number
}
const thing = (entry: string): Thing => {
  const [id = '', count = '1'] = entry.split(',')
  return { id, count: Number(count) || 1 }
}

/** What a player of a job finds in it: "name:id,count:id,count" for all, or one such text a job between "#". */
export function choicesOf({ useAttr, useAttrPars }: ItemRow, job: JOB): Thing[] {
  if (!ZIXUANXIANG.includes(useAttr?.[0] ?? '')) return []
  const parts = String(useAttrPars?.[0] ?? '').split('#')
  const own = (parts.length > 1 ? parts[job] : parts[0]) ?? ''
  return own.split(':').slice(1).map(thing)
}

export interface Offer {
  currency: COST_MONEY_TYPE
  price: number
  /** What it would cost elsewhere. */
  usual: number
  things: Thing[]
}

/** What opening it costs and brings: the money, its price, the usual one, and then each thing as "id,count". */
export function offerOf({ useAttr, useAttrPars = [] }: Partial<ItemRow> = {}): Offer | undefined {
  if (useAttr?.[0] !== 'M_AddSpendItem') return undefined
  const [money, price, usual, ...things] = useAttrPars
  const currency = money === 'spendMoney' ? COST_MONEY_TYPE.MONEY_ALL : COST_MONEY_TYPE.GOLD_ALL
  return { currency, price: Number(price), usual: Number(usual), things: things.map(String).map(thing) }
}
