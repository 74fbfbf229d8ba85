import type { WelfareCard } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { TimeDisplay } from '../../core/DateUtils'
import { HtmlUtils } from '../../core/HtmlUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { rechargeManager } from '../../needs/rechargeManager'
import { ComponentBase } from '../../ui/panels/UIBase'
import { TimerComp } from '../../ui/widgets/TimerComp'
import type { CardRow } from '../checks/tables'
import { RewardCell } from '../pages/RewardRow'
import { WEEK } from './rules'

/** Values of `until` for permanent cards, and for cards that the player doesn't have. */
const PERMANENT = '-1'
const NOT_HELD = '0'

/** A welfare card with its price, or with today's items if the player has it. */
export default class CardBox extends ComponentBase {
  static override readonly className: string = 'CardBox'

  readonly txtKind = this.label('txtKind')
  readonly desc = this.rich('desc')
  readonly things = this.list('things', RewardCell)
  readonly left = this.part('left', TimerComp)
  readonly txtPrice = this.label('txtPrice')
  readonly btnBuy = this.button('btnBuy', () => rechargeManager.sendRechargeById(this.#row?.giftId ?? 0))
  readonly btnGet = this.button('btnGet', () => NetAPI.sendMsg(ProtoId.C_236, { id: this.#row?.id ?? 0 }))
  #row: CardRow | undefined

  /** Shows a card, or hides the box if there is none. */
  show(row: CardRow | undefined): void {
    this.#row = row
    this.node.active = row !== undefined
    if (!row) return
    this.txtKind.text = row.day === WEEK ? '七日卡' : '永久卡'
    this.desc.text = HtmlUtils.setColor(row.desc, COLOR_CONST.DEFAULT_MAIN)
    this.things.data = row.things
    this.txtPrice.text = `${DataManager.getData('RechargeCfg', row.giftId)?.rmb}元激活`
  }

  /** Shows the state of the player's card. `onEnd` runs when the card is over. */
  showState({ isDue, until }: Pick<WelfareCard, 'isDue' | 'until'>, onEnd: () => void): void {
    const canClaim = isDue === 1
    this.txtPrice.node.active = this.btnBuy.node.active = until === NOT_HELD
    this.btnGet.node.active = until !== NOT_HELD
    this.btnGet.interactable = canClaim
    this.btnGet.text = canClaim ? '领取' : '已领取'
    this.btnGet.mark('news', canClaim)
    this.left.clear()
    const hasEnd = until !== NOT_HELD && until !== PERMANENT
    const ms = hasEnd ? Number(until) - ServerTimeUtils.getSvrTime() : 0
    this.left.node.active = ms > 0
    if (ms <= 0) return
    this.left.init({ text: '剩余时间：{0}', display: TimeDisplay.DISPLAY_11, onEnd })
    this.left.countDown(ms)
  }
}
