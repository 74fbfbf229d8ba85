// Simulated payments for editions without a channel: the player confirms a purchase, and the local server treats it as
// paid. No real money is involved.
import { HtmlUtils } from '../../core/HtmlUtils'
import { rechargeManager } from '../../needs/rechargeManager'
import { MsgManager } from '../../ui/notices/MsgManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { PopManager } from '../../ui/questions/PopManager'
import type { RechargeRow } from './channelValues'
import { HttpUtil } from './HttpUtil'
import { Pfconst } from './Pfconst'

/** The text of the open question. There is only one at a time, as in real channels: a second order is dropped. */
let openQuestion = ''
const isAsking = (): boolean =>
  openQuestion !== '' &&
  (PopManager.hasWaitPop(openQuestion) || UIManager.instance?.checkPanelIsOpend(PANEL_ID.CommonPop) === true)

/** Asks the player to confirm a purchase, and reports it as paid. */
export function simulatePayment(order: string, row: RechargeRow): void {
  if (!Pfconst.payUrl || isAsking()) return
  const price = rechargeManager.getRealeRmb(row.id)
  openQuestion = [
    `购买 <color=#f2c14e>${HtmlUtils.escape(row.name)}</color>`,
    `应付 <color=#f2c14e>¥ ${price}</color>`,
    '<color=#64ea1a>本机试玩，不会产生任何费用</color>',
  ].join('<br/>')
  const giveUp = (): void => void (openQuestion = '')
  const pay = (): void => {
    giveUp()
    HttpUtil.get(Pfconst.payUrl, { order, price }, reply => {
      // after a failed request the reply is `false`, and has no code
      const { code, message } = Object(reply) as { code?: number; message?: string }
      if (code !== 0) MsgManager.showErrorText(message || '支付未完成，请稍后重试')
    })
  }
  PopManager.openPop(openQuestion, pay, { onCancel: giveUp, okStr: '支付', cancelStr: '放弃' })
}
