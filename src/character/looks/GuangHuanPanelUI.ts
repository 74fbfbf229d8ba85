import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'

/** The window of the halo (光环). */
export default class GuangHuanPanel extends TabPanel {
  readonly pages = [{ title: '光 环', view: PANEL_ID.GuangHuanUpView, system: 'so_guanghuan' }]
}
