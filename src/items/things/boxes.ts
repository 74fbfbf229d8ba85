// Boxes from which the player chooses an item, and chests that cost money to open. Client and server share these rules.
import { ZIXUANXIANG } from '../../config/constants'
import { COST_MONEY_TYPE, type JOB } from '../../config/enums'
import type { ItemRow } from '../tables'

export interface Thing {
  id: string
  count: number
}
const parseThing = (entry: string): Thing => {
  const [id = '', count = '1'] = entry.split(',')
  return { id, count: Number(count) || 1 }
}

/** The choices for a profession: "name:id,count:id,count" for all, or one such text for each, joined by "#". */
export function choicesOf({ useAttr, useAttrPars }: ItemRow, job: JOB): Thing[] {
  if (!ZIXUANXIANG.includes(useAttr?.[0] ?? '')) return []
  const parts = String(useAttrPars?.[0] ?? '').split('#')
  const choices = (parts.length > 1 ? parts[job] : parts[0]) ?? ''
  return choices.split(':').slice(1).map(parseThing)
}

export interface Offer {
  currency: COST_MONEY_TYPE
  price: number
  /** The price elsewhere, shown for comparison. */
  usual: number
  things: Thing[]
}

/** How many parameters of an effect come before the items: the currency, the price, and the usual price. */
const priceParameters: Readonly<Record<string, number>> = {
  M_AddSpendItem: 3,
  // this one asks in a question instead of a window of its own
  M_TianJiaSpendItem: 3,
  // these cost nothing; the first one is for members of a guild
  M_FamliyLIBAOXG: 0,
  M_LiBao: 0,
}

/** The price and the contents of a chest, each item written as "id,count"; undefined for other items. */
export function offerOf({ useAttr, useAttrPars = [] }: Partial<ItemRow> = {}): Offer | undefined {
  const head = priceParameters[useAttr?.[0] ?? '']
  if (head === undefined) return undefined
  const [money, price = 0, usual = 0] = useAttrPars.slice(0, head)
  const currency = money === 'spendMoney' ? COST_MONEY_TYPE.MONEY_ALL : COST_MONEY_TYPE.GOLD_ALL
  const things = useAttrPars.slice(head).map(String).map(parseThing)
  return { currency, price: Number(price), usual: Number(usual), things }
}
