import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { DataAPI } from '../../core/DataAPI'
import { GameUtils } from '../../core/GameUtils'
import { HtmlUtils } from '../../core/HtmlUtils'
import { UIBase } from '../../ui/panels/UIBase'
import RoleModelComp from '../../world/figures/RoleModelComp'
import BattleManager from './BattleManager'
import { PrizeRow } from './rows'
import { seasonText } from './words'

/** The id in `LangCfg` of the heading. */
const HEADING = 14
const inMainColor = (text: string) => HtmlUtils.setColor(text, COLOR_CONST.DEFAULT_MAIN)

/** The page with the prizes for the places at the end of a season, and the clothes of the best players. */
export default class BattleReward1View extends UIBase {
  static override readonly className: string = 'BattleReward1View'

  // what differs in the league of three against three
  /** Reads a constant of the league. */
  protected readonly constOf: (key: string) => string = BattleManager.getBattleConstStr
  /** The table with the prizes. */
  protected readonly table: 'BattleSeasonRewardCfg' | 'Battle3v3SeasonRewardCfg' = 'BattleSeasonRewardCfg'
  /** The id in `LangCfg` of the text about the prizes. */
  protected readonly aboutText: number = 11

  readonly txtHead = this.label('txtHead')
  readonly txtSeason = this.rich('txtSeason')
  readonly txtAbout = this.rich('txtAbout')
  readonly txtLook = this.label('txtLook')
  readonly model = this.part('model', RoleModelComp)
  readonly rows = this.list('list', PrizeRow)

  override refresh(): void {
    super.refresh()
    this.rows.scrollView.scrollToTop()
  }
  override draw(): void {
    this.txtHead.text = DataAPI.getLang(HEADING)
    this.txtSeason.text = inMainColor(seasonText())
    this.txtAbout.text = inMainColor(DataAPI.getLang(this.aboutText))
    const [cloth, weapon] = ['fashionId', 'weaponId'].map(this.constOf)
    this.txtLook.text = DataManager.getData('FashionCfg', cloth ?? '')?.showName ?? ''
    const look = {
      clothId: GameUtils.getFashionShowId(cloth ?? ''),
      weaponId: GameUtils.getFashionShowId(weapon ?? ''),
    }
    this.model.showOnly(look)
    const rows = DataManager.getDatas(this.table) ?? []
    this.rows.data = rows.map(({ rank, reward }) => ({ rank, things: reward }))
  }
}
