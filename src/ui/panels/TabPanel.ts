import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { mark } from '../../engine/page/PageSkin'
import type { RedPointId } from '../../hud/redpoints/RedPointId'
import { redPointManager } from '../../needs/redPointManager'
import { sysOpenManager } from '../../needs/sysOpenManager'
import { TabComp } from '../widgets/TabComp'
import { UIPanel } from './UIPanel'
import { hasWindow } from './windows'

/** A page of a window. The pages have the order of the tabs. */
export interface TabPage {
  /** The window's title while the page is shown. */
  title: string
  /** The view's id. Undefined if the page is part of the window itself. */
  view?: string
  /** The system that must be open to the player. By default the page is always available. */
  system?: string
  /** The red dots for things to do on the page. */
  dots?: readonly RedPointId[]
}

/** A tab as command links name it: a number, a text with digits, or an object with one of these fields. */
type TabRequest =
  number | string | { tab?: Index; tab1?: Index; subtab?: Index; par1?: Index } | null | undefined
type Index = number | string

/** The index of the tab that a window's parameters request; -1 if they request none. */
export function requestedTab(params: unknown): number {
  const request = params as TabRequest
  const tab =
    typeof request === 'object'
      ? (request?.tab ?? request?.tab1 ?? request?.subtab ?? request?.par1)
      : request
  return tab === undefined || tab === '' ? -1 : Number(tab)
}

/**
 * A window with tabs, each of which shows a page. Its HTML has `<nav class="tabs side" data-node="tab">` next to a
 * "subNode", and a "txtTitle". Subclasses list the pages.
 */
export abstract class TabPanel<Page extends TabPage = TabPage> extends UIPanel {
  abstract readonly pages: readonly Page[]

  readonly txtTitle = this.label('txtTitle')
  readonly tab = this.part('tab', TabComp)
  /** The node in which the current page is shown. */
  readonly subNode = this.child('subNode')
  /** The index of the current page; -1 before the first one is shown. */
  curSubIndex = -1
  /** The red dots that are on. */
  readonly #activeDots = new Set<unknown>()

  override onLoad(): void {
    super.onLoad()
    this.tab.onSelectCb = index => this.onSelectTab(index)
    EventProxy.create(this.node).addEvent(EventType.RED_POINT_CHANGE, ({ id, isShow }) => {
      if (isShow) this.#activeDots.add(id)
      else this.#activeDots.delete(id)
      for (const [i, { dots }] of this.pages.entries()) {
        const tab = this.tab.node.children[i]
        if (tab && dots) mark(tab, 'news', this.hasNews(i))
      }
    })
  }

  override refresh(params?: unknown): void {
    super.refresh()
    const candidates = [requestedTab(params), this.firstTab()]
    this.tab.open(candidates.find(tab => this.tab.getToggleActive(tab)) ?? this.tab.getFirstActiveIndex())
  }
  /** Updates the tabs. The current page stays selected, unless it is no longer available. */
  override draw(): void {
    const { selectIndex } = this.tab
    const wasAvailable = this.tab.getToggleActive(selectIndex)
    this.offerTabs()
    for (const { dots = [] } of this.pages) for (const dot of dots) redPointManager.checkRedPointById(dot)
    if (wasAvailable && !this.tab.getToggleActive(selectIndex)) this.tab.selectedFirstActive()
  }
  /** The tab with which the window opens if none is requested. -1 means the first available one. */
  protected firstTab(): number {
    return -1
  }
  /** Whether there is something to do on a page. */
  protected hasNews(index: number): boolean {
    const { dots = [] } = this.pages[index] ?? {}
    return dots.some(dot => this.#activeDots.has(dot))
  }

  /** Whether a page exists and is open to the player. */
  protected isOffered({ view, system }: Page): boolean {
    return (!view || hasWindow(view)) && (!system || sysOpenManager.isOpenById(system))
  }
  /** Shows the tabs whose pages are open to the player, and hides the others. */
  protected offerTabs(): void {
    for (const [i, page] of this.pages.entries()) this.tab.setToggleActive(i, this.isOffered(page))
    // a single page needs no tabs
    this.tab.node.active = this.pages.filter((_, i) => this.tab.getToggleActive(i)).length > 1
  }

  /** Called when a tab was selected: shows its page. */
  onSelectTab(index: number): void {
    const page = this.pages[index]
    if (!page) return
    this.curSubIndex = index
    this.txtTitle.text = page.title
    if (page.view) this.showSubUI(page.view, this.subNode, this.paramsOf(page))
  }
  /** The parameters with which a page is shown. */
  protected paramsOf(_page: Page): unknown {
    return undefined
  }
}
