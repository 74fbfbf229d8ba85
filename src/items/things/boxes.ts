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

/** How many of the words after an effect aren't things: the money, its price, and the usual one. */
const heads: Readonly<Record<string, number>> = {
  M_AddSpendItem: 3,
  // asks in a question, not in a window of its own
  M_TianJiaSpendItem: 3,
  // these cost nothing; the first is for members of a guild
  M_FamliyLIBAOXG: 0,
  M_LiBao: 0,
}

/** What opening it costs and brings; each thing stands there as "id,count". */
export function offerOf({ useAttr, useAttrPars = [] }: Partial<ItemRow> = {}): Offer | undefined {
  const head = heads[useAttr?.[0] ?? '']
  if (head === undefined) return undefined
  const [money, price = 0, usual = 0] = useAttrPars.slice(0, head)
  const currency = money === 'spendMoney' ? COST_MONEY_TYPE.MONEY_ALL : COST_MONEY_TYPE.GOLD_ALL
  const things = useAttrPars.slice(head).map(String).map(thing)
  return { currency, price: Number(price), usual: Number(usual), things }
}
