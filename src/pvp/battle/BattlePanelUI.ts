import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { DataAPI } from '../../core/DataAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { HtmlUtils } from '../../core/HtmlUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { StringUtils } from '../../core/StringUtils'
import { RedPointComp } from '../../hud/redpoints/RedPointComp'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { requestedTab, type TabPage, TabPanel } from '../../ui/panels/TabPanel'
import RoleModelComp from '../../world/figures/RoleModelComp'
import BattleManager from './BattleManager'
import { BATTLE_TYPE } from './kinds'
import { PrizeRow } from './rows'

/** The indices of the pages of duels and of battles of ten against ten. */
const [DUELS, BATTLES] = [0, 1]
/** The ids in `LangCfg` of the rules of each arena: hours, victory, who may take part, and hints. */
const rules = { fifty: [18, 19, 20, 21], one: [1, 2, 3, 4], ten: [5, 6, 7, 8] }
/** The id in `LangCfg` of the text about the great battle's ranking. */
const ABOUT_RANKING = 16
/** Stands for all players who didn't pass the audition of the great battle: they get the same prize. */
const OTHERS = 101

/** The window of the arenas (巅峰战场), with their league, prizes and shop. Each day only one of the first two pages is shown. */
export default class BattlePanel extends TabPanel {
  readonly pages: readonly TabPage[] = [
    { title: '王者对决', view: PANEL_ID.BattleOneView },
    { title: '诸王战场', view: PANEL_ID.BattleTenView },
    { title: '巅峰之战', view: PANEL_ID.BattleFiftyView },
    { title: '段位奖励', view: PANEL_ID.BattleReward10View },
    { title: '赛季奖励', view: PANEL_ID.BattleReward1View },
    { title: '排行榜', view: PANEL_ID.BattleRankView },
    { title: '竞技商店', view: PANEL_ID.BattleShopView },
  ]
  /** The red dots of the tabs that may have one. */
  readonly dots = ['t0', 't1', 't3'].map(tab => this.part(`tab/${tab}`, RedPointComp))

  readonly rules = this.child('rules')
  readonly ruleTexts = ['txtTime', 'txtWin', 'txtWho', 'txtTips'].map(name => this.rich(`rules/${name}`))
  readonly btnBack = this.button('rules/btnBack', () => this.#cover())

  readonly fifty = this.child('fifty')
  readonly prizes = this.list('fifty/prizes', PrizeRow)
  readonly txtFifty = this.rich('fifty/txtFifty')
  readonly txtOwn = this.label('fifty/txtOwn')
  readonly txtLeader = this.label('fifty/txtLeader')
  readonly model = this.part('fifty/model', RoleModelComp)
  readonly nobody = this.child('fifty/nobody')
  readonly btnBack2 = this.button('fifty/btnBack', () => this.#cover())

  /** The player has chosen a page, so the window no longer turns to the arena of the day by itself. */
  #hasChosen = false
  #today: BATTLE_TYPE | undefined

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.OPEN_BATTLE_RULE_VIEW, kind => this.#showRules(kind))
    events.addEvent(EventType.OPEN_FIFTY_REWARD_VIEW, () => this.#showFifty())
    events.addEvent(EventType.BATTLE_INFO_CHANGE, () => {
      if (BattleManager.getTodayCurType() === this.#today) return
      this.offerTabs()
      if (this.#hasChosen && this.tab.getToggleActive(this.curSubIndex)) return
      this.tab.open(this.#first)
      // `open` has called `onSelectTab`, but this wasn't the player's choice
      this.#hasChosen = false
    })
  }

  override refresh(params?: unknown): void {
    this.#cover()
    this.draw()
    const wanted = requestedTab(params)
    const tab = wanted > 0 && this.tab.getToggleActive(wanted) ? wanted : this.#first
    this.tab.open(tab)
    this.#hasChosen = tab !== this.#first
  }
  override draw(): void {
    NetAPI.sendMsg(ProtoId.C_140)
    super.draw()
  }

  /** The page of the day's arena. */
  get #first(): number {
    return this.#today === BATTLE_TYPE.TEN_V_TEN ? BATTLES : DUELS
  }
  protected override offerTabs(): void {
    this.#today = BattleManager.getTodayCurType()
    super.offerTabs()
  }
  protected override isOffered(page: TabPage): boolean {
    const index = this.pages.indexOf(page)
    return super.isOffered(page) && (index > BATTLES || index === this.#first)
  }
  override onSelectTab(index: number): void {
    this.#hasChosen = true
    this.#cover()
    super.onSelectTab(index)
  }

  /** Covers the page with the rules or with the prizes of the great battle; without an argument it is uncovered. */
  #cover(cover?: typeof this.rules): void {
    this.rules.active = cover === this.rules
    this.fifty.active = cover === this.fifty
  }

  #showRules(kind: BATTLE_TYPE): void {
    // the window of three against three uses the same event
    if (kind === BATTLE_TYPE.Battle_3V3) return
    // duels and battles of ten have the same page, which always names the duels: the day decides
    const isDuel = BattleManager.getTodayCurType() === BATTLE_TYPE.ONE_V_ONE
    const rulesToday = isDuel ? rules.one : rules.ten
    const rows = kind === BATTLE_TYPE.FIFTY ? rules.fifty : rulesToday
    for (const [i, text] of this.ruleTexts.entries())
      text.text = HtmlUtils.setColor(DataAPI.getLang(rows[i] ?? 0), COLOR_CONST.DEFAULT_MAIN)
    this.#cover(this.rules)
  }

  /** Shows the prizes of the great battle, and its last winner. */
  #showFifty(): void {
    const others = BattleManager.getBattleConstStr('auditions_match_reward')
      .split(';')
      .map(thing => {
        const [item = '', count] = thing.split(',')
        return [item, Number(count)] as const
      })
    const rows = DataManager.getDatas('BattleFiftyRewardCfg') ?? []
    this.prizes.data = [
      ...rows.map(({ rank, rewards }) => ({ rank, things: rewards })),
      { rank: [OTHERS], things: others },
    ]
    this.txtFifty.text = HtmlUtils.setColor(DataAPI.getLang(ABOUT_RANKING), COLOR_CONST.DEFAULT_MAIN)
    const { eyePlayer, zsPaiming = 0 } = BattleManager.battleInfo ?? {}
    const leader = eyePlayer?.name ? eyePlayer : undefined
    this.nobody.active = !leader
    this.model.node.active = leader !== undefined
    this.txtLeader.text = leader?.name ?? ''
    if (leader) this.model.showPlayer(leader)
    this.txtOwn.text = zsPaiming
      ? `我的排名:全区第${StringUtils.toChinesNum(zsPaiming)}名`
      : '我的排名：未上榜'
    this.#cover(this.fifty)
  }
}
