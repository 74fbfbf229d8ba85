import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'

/** The window of the legacy weapons: divine (神兵) and demonic ones (魔兵). */
export default class OldShenBingPanel extends TabPanel {
  readonly pages = [
    { title: '神 兵', view: PANEL_ID.ShenBingView, system: 'so_huaijiushenbing' },
    { title: '魔 兵', view: PANEL_ID.MoBingView, system: 'so_huaijiumobing' },
  ]
}
