import type { Message } from '../../../protocol/codec'
import { DataManager } from '../../config/DataManager'
import { COST_MONEY_TYPE } from '../../config/enums'
import { HtmlUtils } from '../../core/HtmlUtils'
import { MyLog } from '../../core/MyLog'
import { parseText } from '../../core/textTemplates'

const contentOf = (id: string): string | undefined => DataManager.getData('MailCfg', id)?.content

/** The title of a mail: the id of a row of `MailCfg`, or the text itself. */
export const titleOf = (title: string): string => contentOf(title) ?? title

/**
 * The text of a mail as rich text: "row,1#value,2#value" fills the placeholders 1 and 2 of a row of `MailCfg`. Only the
 * row may contain markup. Values, and texts without a row, are escaped, since players may have written them.
 */
export function textOf(msg: string): string {
  const [row = '', ...parts] = msg.split(',')
  // a part without "#" ends the values, since a text without a row can contain commas, too
  const end = parts.findIndex(part => !part.includes('#'))
  const params = end < 0 ? parts : parts.slice(0, end)
  const content = contentOf(row)
  if (content === undefined) {
    if (params.length) MyLog.error('-------MailView->onSelectedItem params: ', row, '带参数需要配置')
    return HtmlUtils.escape(msg)
  }
  const values: string[] = []
  for (const param of params) {
    const [number = '', ...value] = param.split('#')
    values[Number(number)] = value.join('#')
  }
  return params.length ? parseText(content, values) : content
}

/** The kinds of money that are coins. */
const coinKinds: readonly number[] = [COST_MONEY_TYPE.MONEY_ALL, COST_MONEY_TYPE.MONEY]
/** The kinds of money that are charms. */
const charmKinds: readonly number[] = [COST_MONEY_TYPE.GOLD_ALL, COST_MONEY_TYPE.GOLD]

/** The money in a mail: coins (元宝) and charms (灵符). */
export function moneyOf({ list }: Message<'ViewMailResp'>): [coins: number, charms: number] {
  const sum = (kinds: readonly number[]) =>
    list.filter(({ kind }) => kinds.includes(kind)).reduce((total, { count }) => total + count, 0)
  return [sum(coinKinds), sum(charmKinds)]
}
