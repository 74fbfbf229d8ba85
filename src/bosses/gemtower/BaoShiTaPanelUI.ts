import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'

/** The window of the gem tower and the gem rooms. */
export default class BaoShiTaPanel extends TabPanel {
  static override readonly className: string = 'BaoShiTaPanel'

  readonly pages = [
    { title: '宝石塔', view: PANEL_ID.BaoShiTaView },
    { title: '宝石密室', view: PANEL_ID.BaoShiMiShiView },
  ]
}
