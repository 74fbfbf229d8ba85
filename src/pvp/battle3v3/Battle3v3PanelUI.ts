import '../battle/league.css'
import { COLOR_CONST } from '../../config/enums'
import { DataAPI } from '../../core/DataAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { HtmlUtils } from '../../core/HtmlUtils'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { type TabPage, TabPanel } from '../../ui/panels/TabPanel'
import UIManager from '../../ui/panels/UIManager'
import { BATTLE_TYPE } from '../battle/kinds'

/** The ids in `LangCfg` of the rules: hours, victory, who may take part, and hints. */
const RULES = [55, 56, 57, 58]

/** The window of fights of three against three (问鼎天下): the team, the prizes and the ranking. */
export default class Battle3v3Panel extends TabPanel {
  readonly pages: readonly TabPage[] = [
    { title: '问鼎天下', view: PANEL_ID.Battle3v3View, dots: [RedPointId.Battle3v3View] },
    { title: '段位奖励', view: PANEL_ID.Battle3v3RewardView, dots: [RedPointId.Battle3v3Reward] },
    { title: '赛季奖励', view: PANEL_ID.Battle3v3SeasonRewardView },
    { title: '排行榜', view: PANEL_ID.Battle3v3RankView },
  ]
  readonly rules = this.child('rules')
  readonly ruleTexts = ['txtTime', 'txtWin', 'txtWho', 'txtTips'].map(name => this.rich(`rules/${name}`))
  readonly btnBack = this.button('rules/btnBack', () => {
    this.rules.active = false
  })

  override onLoad(): void {
    super.onLoad()
    for (const [i, text] of this.ruleTexts.entries())
      text.text = HtmlUtils.setColor(DataAPI.getLang(RULES[i] ?? 0), COLOR_CONST.DEFAULT_MAIN)
    EventProxy.create(this.node).addEvent(EventType.OPEN_BATTLE_RULE_VIEW, kind => {
      // the window of the other arenas uses the same event
      if (kind === BATTLE_TYPE.Battle_3V3) this.rules.active = true
    })
  }
  override refresh(params?: unknown): void {
    this.rules.active = false
    super.refresh(params)
  }
  override onSelectTab(index: number): void {
    this.rules.active = false
    super.onSelectTab(index)
  }
  override preClose(): void {
    UIManager.instance?.closePanel(PANEL_ID.TeamInvitation3v3Panel)
    super.preClose()
  }
}
