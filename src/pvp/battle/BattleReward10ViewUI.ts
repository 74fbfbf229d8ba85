import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { DataAPI } from '../../core/DataAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { HtmlUtils } from '../../core/HtmlUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { UIBase } from '../../ui/panels/UIBase'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import BattleManager from './BattleManager'
import { TierRow } from './rows'
import { seasonText } from './words'

/** The id in `LangCfg` of the text about these prizes. */
const ABOUT = 9
const inMainColor = (text: string) => HtmlUtils.setColor(text, COLOR_CONST.DEFAULT_MAIN)

/** The page with the prizes of each tier of the league, which can be claimed once a season. */
export default class BattleReward10View extends UIBase {
  static override readonly className: string = 'BattleReward10View'

  readonly txtTitle = this.label('txtTitle')
  readonly title = this.part('title', EffectUIComp)
  readonly txtSeason = this.rich('txtSeason')
  readonly txtAbout = this.rich('txtAbout')
  readonly rows = this.list('list', TierRow)

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.REFRE_BATTLE_REWARD_LIST, () => this.#drawRewards())
  }

  override refresh(): void {
    super.refresh()
    this.rows.scrollView.scrollToTop()
  }
  override draw(): void {
    this.txtSeason.text = inMainColor(seasonText())
    this.txtAbout.text = inMainColor(DataAPI.getLang(ABOUT))
    const title = DataManager.getData('TitleCfg', BattleManager.getBattleConstStr('titleId'))
    this.txtTitle.text = title?.name ?? ''
    if (title?.resId) this.title.play(title.resId)
    this.#drawRewards()
  }

  #drawRewards(): void {
    this.rows.data = BattleManager.getLvRewards().map(row => ({
      ...row,
      state: BattleManager.getBattleRewardGetStatus(row.rank, row.level),
      claim: () =>
        NetAPI.sendMsg(ProtoId.C_142, {
          kind: BattleManager.JIE_GIFT,
          rank: row.rank,
          level: row.level,
        }),
    }))
  }
}
