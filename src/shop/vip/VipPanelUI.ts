import { GameAPI } from '../../core/GameAPI'
import { RedPointComp } from '../../hud/redpoints/RedPointComp'
import { GuideManager } from '../../tasks/guide/GuideManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'
import UIManager from '../../ui/panels/UIManager'
import { levelAttributes, tiers } from './rights'
import { RING_BUBBLE } from './rings'

type Params = number | string | { tab?: number | string; subtab?: number | string } | null | undefined

/** The window of all memberships, and of the demon slayers' tasks. */
export default class VipPanel extends TabPanel {
  readonly pages = [
    { title: '特 权', view: PANEL_ID.PrivilegeView },
    { title: '魂 环', view: PANEL_ID.HunHuanView },
    { title: '赞 助', view: PANEL_ID.ZanzhuView, system: 'so_zanzhu' },
    { title: '屠 魔', view: PANEL_ID.TulongView, system: 'so_tumorenwu' },
  ]
  /** The red dots on the tabs. The page of sponsorships has none. */
  readonly dots = ['t0', 't1', 't3'].map(tab => this.part(`tab/${tab}`, RedPointComp))
  /** The index of the entry in the page's list that a link names; kept until the window closes. */
  #entry: number | undefined

  override refresh(params?: Params): void {
    const { tab, subtab } = typeof params === 'object' ? (params ?? {}) : { tab: params }
    if (Number(subtab)) this.#entry = Number(subtab)
    super.refresh(tab ?? 0)
    for (const dot of this.dots) dot.forceRefreshList()
    GuideManager.removeGuide(RING_BUBBLE)
  }

  /** Sponsors still see the page of sponsorships when there is nothing left to buy. */
  protected override isOffered(page: VipPanel['pages'][number]): boolean {
    const isSponsor = tiers.some(tier => GameAPI.getPlayerValue(levelAttributes[tier]) === 1)
    return (isSponsor && page.view === PANEL_ID.ZanzhuView) || super.isOffered(page)
  }

  protected override paramsOf(): unknown {
    return this.#entry
  }
  override onSelectTab(index: number): void {
    super.onSelectTab(index)
    if (this.pages[index]?.view === PANEL_ID.ZanzhuView)
      UIManager.instance?.closePanel(PANEL_ID.GuideRechargePopPanel)
  }

  /** Forgets the entry: the window is only hidden, and opens again with another one. */
  override preClose(): void {
    this.#entry = undefined
  }
}
