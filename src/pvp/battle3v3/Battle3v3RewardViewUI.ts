import { ProtoId } from '../../../protocol/ids'
import { COLOR_CONST } from '../../config/enums'
import { DataAPI } from '../../core/DataAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { HtmlUtils } from '../../core/HtmlUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import { UIBase } from '../../ui/panels/UIBase'
import RoleModelComp from '../../world/figures/RoleModelComp'
import BattleManager from '../battle/BattleManager'
import { PrizeState } from '../battle/kinds'
import { TierRow } from '../battle/rows'
import { seasonText } from '../battle/words'

/** The id in `LangCfg` of the text about these prizes. */
const ABOUT = 61
const inMainColor = (text: string) => HtmlUtils.setColor(text, COLOR_CONST.DEFAULT_MAIN)

/** The page with the prizes of each tier of the league of teams, which can be claimed once a season. */
export default class Battle3v3RewardView extends UIBase {
  static override readonly className: string = 'Battle3v3RewardView'

  readonly model = this.part('model', RoleModelComp)
  readonly txtSeason = this.rich('txtSeason')
  readonly txtAbout = this.rich('txtAbout')
  readonly rows = this.list('list', TierRow)

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    for (const event of [EventType.REFRE_BATTLE_REWARD_LIST, EventType.BATTLE_3V3_INFO_CHANGE] as const)
      events.addEvent(event, () => this.#drawRewards())
  }

  override refresh(): void {
    super.refresh()
    this.rows.scrollView.scrollToTop()
  }
  override draw(): void {
    this.txtSeason.text = inMainColor(seasonText())
    this.txtAbout.text = inMainColor(DataAPI.getLang(ABOUT))
    this.model.changeRes()
    this.#drawRewards()
  }

  #drawRewards(): void {
    this.rows.data = BattleManager.getBattle3v3LvRewards().map(row => ({
      ...row,
      state: BattleManager.getBattle3v3RewardGetStatus(row.rank, row.level),
      claim: () => this.#claim(row.rank, row.level),
    }))
  }
  #claim(rank: number, level: number): void {
    const body = { kind: BattleManager.JIE_GIFT, rank, level }
    NetAPI.sendMsgCallBack(ProtoId.C_950, body, (_reply, result) => {
      if (result !== 0) return
      BattleManager.setBattle3v3RewardGetStatus(rank, level, PrizeState.TAKEN)
      RedPointManager.getInstance().checkRedPointById(RedPointId.Battle3v3Reward)
      if (this.isValid) this.draw()
    })
  }
}
