// Where an edition has no channel, the server at home plays the part of its payment: the player says whether to pay,
// and no money is moved.
import { HtmlUtils } from '../../core/HtmlUtils'
import { rechargeManager } from '../../needs/rechargeManager'
import { MsgManager } from '../../ui/notices/MsgManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { PopManager } from '../../ui/questions/PopManager'
import type { RechargeRow } from './channelValues'
import { HttpUtil } from './HttpUtil'
import { Pfconst } from './Pfconst'

/** The last question. One payment is asked for at a time, as by the kits: an order meanwhile is given up. */
let last = ''
const isAsking = (): boolean =>
  last !== '' &&
  (PopManager.hasWaitPop(last) || UIManager.instance?.checkPanelIsOpend(PANEL_ID.CommonPop) === true)

export function askToPay(order: string, row: RechargeRow): void {
  if (!Pfconst.payUrl || isAsking()) return
  const price = rechargeManager.getRealeRmb(row.id)
  last = [
    `购买 <color=#f2c14e>${HtmlUtils.escape(row.name)}</color>`,
    `应付 <color=#f2c14e>¥ ${price}</color>`,
    '<color=#64ea1a>本机试玩，不会产生任何费用</color>',
  ].join('<br/>')
  const giveUp = (): void => void (last = '')
  const pay = (): void => {
    giveUp()
    HttpUtil.get(Pfconst.payUrl, { order, price }, reply => {
      const { code, message } = Object(reply) as { code?: number; message?: string }
      if (code !== 0) MsgManager.showErrorText(message || '支付未完成，请稍后重试')
    })
  }
  PopManager.openPop(last, pay, { onCancel: giveUp, okStr: '支付', cancelStr: '放弃' })
}
