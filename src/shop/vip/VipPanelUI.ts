import { GameAPI } from '../../core/GameAPI'
import { RedPointComp } from '../../hud/redpoints/RedPointComp'
import { GuideManager } from '../../tasks/guide/GuideManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'
import UIManager from '../../ui/panels/UIManager'
import { levels, tiers } from './rights'

type Wish = number | string | { tab?: number | string; subtab?: number | string } | null | undefined

/** All memberships, and the ladder of the demon slayers. */
export default class VipPanel extends TabPanel {
  readonly pages = [
    { title: '特 权', view: PANEL_ID.PrivilegeView },
    { title: '魂 环', view: PANEL_ID.HunHuanView },
    { title: '赞 助', view: PANEL_ID.ZanzhuView, system: 'so_zanzhu' },
    { title: '屠 魔', view: PANEL_ID.TulongView, system: 'so_tumorenwu' },
  ]
  readonly dots = ['t0', 't1', 't3'].map(tab => this.part(`tab/${tab}`, RedPointComp))
  /** The entry that a link wants on the page, until the window closes. */
  #entry: number | undefined

  override refresh(params?: Wish): void {
    const { tab, subtab } = typeof params === 'object' ? (params ?? {}) : { tab: params }
    if (Number(subtab)) this.#entry = Number(subtab)
    super.refresh(tab ?? 0)
    for (const dot of this.dots) dot.forceRefreshList()
    GuideManager.removeGuide('hunhuanbubble')
  }

  /** Sponsors still find there what they have, when there is nothing left to buy. */
  protected override isOffered(page: VipPanel['pages'][number]): boolean {
    const isSponsor = tiers.some(tier => GameAPI.getPlayerValue(levels[tier]) === 1)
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

  /** The window is only hidden: a later opening begins where it should. */
  override preClose(): void {
    this.#entry = undefined
  }
}
