import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'

declare module '../../core/events' {
  interface Events {
    /** Opens another tab of the window. */
    SKIP_VEREDI_VIEW: [tab: number]
  }
}

/** The preview (预告) of gods and demons, for players who haven't reached them yet. */
export default class VereDiPreviewPanel extends TabPanel {
  readonly pages = [
    { title: '预 告', view: PANEL_ID.VereDiPreView },
    { title: 'BOSS', view: PANEL_ID.VereDiBossView },
    { title: '装 备', view: PANEL_ID.VereDiEquipView },
    { title: '玩 法', view: PANEL_ID.VereDiMethodView },
  ]
  /** A number that a link has for the page itself, which gets it as its parameter. */
  #subtab: number | undefined

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.SKIP_VEREDI_VIEW, tab => this.refresh(tab))
  }
  override refresh(params?: { tab?: number | string; subtab?: number | string } | number | string): void {
    if (typeof params === 'object' && params?.subtab) this.#subtab = Number(params.subtab)
    super.refresh(typeof params === 'object' ? Number(params?.tab ?? 0) : params)
  }
  protected override paramsOf(): number | undefined {
    return this.#subtab
  }
}
