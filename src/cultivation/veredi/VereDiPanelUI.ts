import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'
import UIManager from '../../ui/panels/UIManager'

/** The window of everything that players can raise once they have reached gods and demons (神魔). */
export default class VereDiPanel extends TabPanel {
  readonly pages = [
    { title: '神 魔', view: PANEL_ID.VereDiView, system: 'so_veredi1', dots: [RedPointId.veredi] },
    { title: '飞 升', view: PANEL_ID.FeiShengView, system: 'so_feisheng', dots: [RedPointId.feisheng] },
    { title: '暗 器', view: PANEL_ID.AnQiView, system: 'so_anqi', dots: [RedPointId.anqi] },
    { title: '神 魂', view: PANEL_ID.ShenHunViewUI, system: 'so_shenhun', dots: [RedPointId.shenhun] },
    { title: '器 灵', view: PANEL_ID.QiLingView, system: 'so_qiling', dots: [RedPointId.qiling] },
    {
      title: '神 力',
      view: PANEL_ID.ShenLiLvUpView,
      system: 'so_shenlipage',
      dots: [RedPointId.shenLiLevel],
    },
  ]

  readonly btnPreview = this.button('btnPreview', () =>
    UIManager.instance?.showPanel(PANEL_ID.VereDiPreviewPanel),
  )

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.SKIP_VEREDI_PANEL, tab => this.refresh(tab))
  }
  /** Opens the tab that was open before, unless the link names one. */
  protected override firstTab(): number {
    return this.curSubIndex
  }
}
