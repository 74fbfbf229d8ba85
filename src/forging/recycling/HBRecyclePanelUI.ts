import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { ShortcutBtnType } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { TimeManager } from '../../core/TimeManager'
import { RedPointComp } from '../../hud/redpoints/RedPointComp'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import GuideComp from '../../tasks/guide/GuideComp'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { type TabPage, TabPanel } from '../../ui/panels/TabPanel'
import UIManager from '../../ui/panels/UIManager'
import { doubleLeft, isDoubled, offersOf } from './offers'
import { Kind, parseItem } from './rules'
import { inYuan } from './texts'

interface Page extends TabPage {
  /** What is handed in on the page; undefined for other pages. */
  kind?: Kind
}

/** The index of the page for divine pieces. */
const DIVINE_PAGE = 1
/** The index of the page that sells the right to claim twice. */
const DOUBLE_PAGE = 5
/** The player's level from which on the page of the right to claim twice has a red dot. */
const DOT_FROM = 100
const dots = ['HongbaoDanjian', 'hongbaoshenzhuang', 'HongbaoTaozhuang', 'HongbaoXingzuo'] as const

/** The window in which bosses' gear is exchanged for red packets, and their money for charms. */
export default class HBRecyclePanel extends TabPanel<Page> {
  readonly pages: readonly Page[] = [
    { title: '单件回收', view: PANEL_ID.DanjianView, kind: Kind.SINGLE },
    { title: '神装回收', view: PANEL_ID.ShenZhuangRecycleView, kind: Kind.DIVINE },
    { title: '套装回收', view: PANEL_ID.TaozhuangView, kind: Kind.SUIT, system: 'so_hongbaohuishou2' },
    { title: '生肖回收', view: PANEL_ID.TaozhuangView, kind: Kind.ZODIAC, system: 'so_hongbaohuishou2' },
    { title: '灵符兑换', view: PANEL_ID.LingFuDuiHuanView, system: 'so_lingfuduihuan' },
    { title: '双倍回收', view: PANEL_ID.DoubleView, system: 'so_hongbaohuishou3' },
  ]
  readonly txtLeft = this.label('txtLeft')
  readonly txtWorth = this.label('txtWorth')
  readonly redDouble = this.child('tab/Toggle6/red')
  /** The timer that closes the page of the right to claim twice when its sale ends. */
  #timer = 0

  override onLoad(): void {
    super.onLoad()
    for (const i of dots.keys()) this.part(`tab/Toggle${i + 1}`, RedPointComp)
    EventProxy.create(this.node).addEvent(EventType.ATTR_CHANGE, changes => {
      if (ATT.redPacketGold in changes) this.#showAccount()
    })
  }

  override refresh(params?: unknown): void {
    // the shortcut and the guide that lead to this window have done their work
    UIManager.instance?.removeTipsShortcutBtn(ShortcutBtnType.HBRecycle)
    GuideComp.removeGuide('redbagdoublebubble')
    super.refresh(params)
    const left = doubleLeft()
    if (left > 0 && !isDoubled() && !this.#timer)
      this.#timer = TimeManager.doOnce(() => {
        this.#timer = 0
        this.closePage(DOUBLE_PAGE)
      }, left)
    if (!this.pages.some((_, i) => this.tab.getToggleActive(i))) this.closeSelf()
  }
  override draw(): void {
    this.redDouble.active = GameAPI.me.level >= DOT_FROM
    this.#showAccount()
    super.draw()
    for (const dot of dots) RedPointManager.getInstance().checkRedPointById(RedPointId[dot])
  }

  /** Hides pages without offers. The page for divine pieces works, but this game doesn't offer it. */
  protected override isOffered(page: Page): boolean {
    const index = this.pages.indexOf(page)
    if (index === DIVINE_PAGE || !super.isOffered(page)) return false
    if (index === DOUBLE_PAGE) return !isDoubled() && doubleLeft() > 0 && offersOf(Kind.SINGLE).length > 0
    return page.kind === undefined || offersOf(page.kind).length > 0
  }
  protected override paramsOf({ kind }: Page): unknown {
    return kind
  }

  override onSelectTab(index: number): void {
    if (index === DOUBLE_PAGE) this.redDouble.active = false
    super.onSelectTab(index)
  }

  /** Hides a page whose time is over. */
  closePage(index: number): void {
    this.tab.setToggleActive(index, false)
    if (this.tab.selectIndex === index) this.tab.selectedFirstActive()
  }

  #showAccount(): void {
    const { count } = parseItem(DataManager.getGlobalPars('linfuduihuanItem'))
    const charms = DataManager.getGlobalInt('linfuduihuanGet')
    this.txtLeft.text = inYuan(GameAPI.numberOf(ATT.redPacketGold))
    this.txtWorth.text = `每${count / 100}元可兑换${charms}灵符，仅限游戏内使用`
  }

  override preClose(): void {
    TimeManager.clearTimer(this.#timer)
    this.#timer = 0
  }
}
