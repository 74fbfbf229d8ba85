import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { TimeDisplay } from '../../core/DateUtils'
import { GameUtils } from '../../core/GameUtils'
import { HtmlUtils } from '../../core/HtmlUtils'
import { MagicManager } from '../../core/MagicManager'
import { Row } from '../../engine/page/View'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { TipsComp } from '../../ui/tips/TipsComp'
import { TIPS_TYPE } from '../../ui/tips/TipsManager'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { ActiveManager } from '../state/ActiveManager'
import { NAMING, yuan } from './naming'

const { DEFAULT_MAIN, GREEN } = COLOR_CONST
/** The title for the winner. */
const TITLE = 'yyhd_004'
/** The item that gives the title. */
const TITLE_ITEM = '500000'

class Attribute extends Row<{ text: string; color: string }> {
  readonly text = this.label('text')
  show({ text, color }: { text: string; color: string }): void {
    this.text.text = text
    this.text.color = color
  }
}

/** The window of the contest for the server's name (冠名): its rules, the leader, and the title that it gives. */
export default class GuanMingPanel extends UIPanel {
  readonly timer = this.part('timer', TimerComp)
  readonly txt_name = this.label('txt_name')
  readonly txt_money = this.label('txt_money')
  readonly infos = [1, 2, 3, 4].map(n => this.rich(`txt_info${n}`))
  readonly txt_title = this.part('txt_title', TipsComp)
  readonly effect = this.part('effect', EffectUIComp)
  readonly attr = this.list('attr', Attribute)
  readonly btn_rank = this.button('btn_rank', () => UIManager.instance?.showPanel(PANEL_ID.GuanMingRankPanel))

  override onLoad(): void {
    super.onLoad()
    const highlight = (text: string) => HtmlUtils.setColor(text, GREEN)
    const texts = [
      `开服${highlight('前七天')}累计真实充值第一名`,
      `充值金额${highlight('≧5000元')}`,
      '联系客服可进行服务器冠名',
      '冠名成功，可联系客服定制',
    ]
    for (const [i, text] of texts.entries())
      if (this.infos[i]) this.infos[i].text = HtmlUtils.setColor(text, DEFAULT_MAIN)
    this.txt_title.setData({ id: TITLE_ITEM, isBinded: 1 }, TIPS_TYPE.ITEM_TIPS)
  }

  override draw(): void {
    this.timer.clear()
    this.timer.init({ endText: '已结束', display: TimeDisplay.DISPLAY_11 })
    this.timer.countDown(ActiveManager.instance.getLeftTime(NAMING))
    this.request(ProtoId.C_234, { id: NAMING }, reply => {
      this.txt_money.text = yuan(reply.paid)
      this.txt_name.text = reply.name ? GameUtils.getRealName(reply.name) : '虚位以待'
    })
    this.#showTitle()
  }
  #showTitle(): void {
    const { magic = [], magicPars = [], resId } = DataManager.getData('TitleCfg', TITLE) ?? {}
    const [ids, values] = MagicManager.getNewMagicsAndPars(magic, magicPars)
    this.attr.data = ids.map((id, i) => ({
      text: MagicManager.getMagicAttrTxt(id, values[i], { join: ':' }),
      color: MagicManager.getMagicColorById(id),
    }))
    if (resId) this.effect.play(Number(resId))
  }
}
