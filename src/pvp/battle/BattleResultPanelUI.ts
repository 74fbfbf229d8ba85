import type { Message } from '../../../protocol/codec'
import { RewardCell } from '../../activities/pages/RewardRow'
import { UIPanel } from '../../ui/panels/UIPanel'

const WON = 1
const outcomes = {
  won: ['battle_success', '恭喜您获得本次竞技胜利，特意为您准备了奖励，已通过邮件发放，请查收'],
  lost: [
    'battle_fail',
    '很遗憾您本次竞技失败了，但由于您的英勇表现，特意为您准备了奖励，已通过邮件发放，请查收',
  ],
  drawn: ['battle_draw', '双方势均力敌，本次竞技不分胜负，特意为您准备了奖励，已通过邮件发放，请查收'],
} as const

/** The result of a duel. */
export default class BattleResultPanel extends UIPanel {
  static override readonly className: string = 'BattleResultPanel'

  readonly imgResult = this.sprite('imgResult')
  readonly imgWord = this.sprite('imgWord')
  readonly txtResult = this.label('txtResult')
  readonly things = this.list('things', RewardCell)
  readonly btnOk = this.button('btnOk', () => this.closeSelf())

  override refresh(message?: Message<'WangZhePkSettleResponse'>): void {
    if (!message) return
    const notWon = message.isDrawn ? 'drawn' : 'lost'
    const [picture, text] = outcomes[message.result === WON ? 'won' : notWon]
    this.imgResult.frame = picture
    this.imgWord.frame = `${picture}1`
    this.txtResult.text = text
    this.mark('lost', message.result !== WON)
    this.things.data = message.items.map(({ id, count }) => [id, count] as const)
  }
}
